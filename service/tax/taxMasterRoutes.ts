import { randomUUID } from 'node:crypto';

import { isInForce, type GstRateRuleInput } from '@/features/setup/taxMaster/gstRateRule';
import {
  isLinkable,
  searchHsnCodes,
  type HsnCodeDetail,
  type HsnCode as ListedCode,
} from '@/features/setup/taxMaster/hsnCode';
import type { HsnImportRequest } from '@/features/setup/taxMaster/rateSheet';
import { todayIst } from '@/format/dates';

import { checkRateRule, rateOn } from './gstRateRule';
import { checkHsnCode, hsnCodeId, type HsnCode } from './hsnCode';
import { checkOrImportRates } from './rateSheet';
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
export function taxMasterRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now } = service;
  const codes = byId(state.hsnCodes, 'hsn_code.not_found');
  const rules = byId(state.gstRateRules, 'gst_rate_rule.not_found');
  const today = () => todayIst(now());

  get('/hsn-codes', 'signedIn', ({ user, query }) => {
    const found = searchHsnCodes(ownRecords(state.hsnCodes, user), query.search ?? '');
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
      ...checkRateRule(body as GstRateRuleInput, others, today()),
      id: randomUUID(),
      version: 1,
      organizationId: code.organizationId,
      hsnCodeId: code.id,
    });
  });

  put('/gst-rates/rules/:id', everywhere('settings.manage'), rules, (rule, { body }) => {
    const version = nextVersion(rule, body);
    const others = state.gstRateRules.where({ hsnCodeId: rule.hsnCodeId }).filter(({ id }) => id !== rule.id);
    const changes = checkRateRule(body as GstRateRuleInput, others, today());
    return state.gstRateRules.put({ ...rule, ...changes, version });
  });

  post('/tax/hsn/imports', everywhere('settings.manage'), ({ user, body, language }) =>
    checkOrImportRates(
      service,
      user.organizationId,
      body as HsnImportRequest & { dryRun: boolean },
      language,
    ),
  );
}

function listed(state: State, { id, organizationId, code, description }: HsnCode, today: string): ListedCode {
  const rate = rateOn(state, organizationId, code, today);
  return {
    id,
    code,
    description,
    currentRule: state.gstRateRules.where({ hsnCodeId: id }).find((rule) => isInForce(rule, today)) ?? null,
    effectiveRate: rate ? { ...rate.rule, matchedCode: rate.matchedCode } : null,
    linkable: isLinkable({ code }, settingsOf(state, organizationId).hsnDigitsOnInvoice),
  };
}
