import { randomUUID } from 'node:crypto';

import type { HsnCodeDetail, HsnCode as ListedCode } from '@/features/setup/taxMaster/hsnCode';
import { todayIst } from '@/format/dates';

import { checkRateRule, type RateRuleFields } from './checkRateRule';
import { isInForce, rateOn } from './gstRates';
import { checkHsnCode, hsnCodeId, type HsnCode } from './hsnCode';
import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { pageOf } from '../server/pageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import { settingsOf } from '../setup/settings';

/** The business's own HSN codes with their dated GST rates. */
export function taxMasterRoutes({ get, post, put }: Api, { state, now }: Service): void {
  const codes = byId(state.hsnCodes, 'hsn_code.not_found');
  const rules = byId(state.gstRateRules, 'gst_rate_rule.not_found');
  const today = () => todayIst(now());

  get('/hsn-codes', 'signedIn', ({ user, query }) => {
    const term = (query.search ?? '').trim().toLowerCase();
    const found = ownRecords(state.hsnCodes, user)
      .filter(({ code, description }) => code.startsWith(term) || description.toLowerCase().includes(term))
      .sort((a, b) => a.code.localeCompare(b.code));
    return pageOf(found, query, (code) => listed(state, code, today()));
  });

  get('/hsn-codes/:id', 'signedIn', codes, (code): HsnCodeDetail => ({
    ...listed(state, code, today()),
    rules: state.gstRateRules.where({ hsnCodeId: code.id }),
  }));

  post('/hsn-codes', everywhere('settings.manage'), ({ user: { organizationId }, body }) => {
    const given = checkHsnCode(body as HsnCode);
    const id = hsnCodeId(organizationId, given.code);
    if (state.hsnCodes.get(id)) refuse('hsn_code.exists', { field: 'code', values: { hsnCode: given.code } });
    return listed(state, state.hsnCodes.put({ id, organizationId, ...given }), today());
  });

  post('/hsn-codes/:id/rules', everywhere('settings.manage'), codes, (code, { body }) => {
    const others = state.gstRateRules.where({ hsnCodeId: code.id });
    return state.gstRateRules.put({
      ...checkRateRule(body as RateRuleFields, others, today()),
      id: randomUUID(),
      version: 1,
      organizationId: code.organizationId,
      hsnCodeId: code.id,
    });
  });

  put('/gst-rates/rules/:id', everywhere('settings.manage'), rules, (rule, { body }) => {
    const version = nextVersion(rule, body);
    const others = state.gstRateRules.where({ hsnCodeId: rule.hsnCodeId }).filter(({ id }) => id !== rule.id);
    const changes = checkRateRule(body as RateRuleFields, others, today());
    return state.gstRateRules.put({ ...rule, ...changes, version });
  });
}

function listed(state: State, { id, organizationId, code, description }: HsnCode, today: string): ListedCode {
  const rate = rateOn(state, organizationId, code, today);
  return {
    id,
    code,
    description,
    currentRule: state.gstRateRules.where({ hsnCodeId: id }).find((rule) => isInForce(rule, today)) ?? null,
    effectiveRate: rate ? { ...rate.rule, matchedCode: rate.matchedCode } : null,
    linkable: code.length >= settingsOf(state, organizationId).hsnDigitsOnInvoice,
  };
}
