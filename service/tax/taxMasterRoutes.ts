/*
 * Connects the tax master's HTTP routes to the functions that do the work. Whoever is signed in
 * may read codes and rates; changes need `settings.manage` everywhere in the business. Routes with
 * an `:id` get their record through `byId`, and the others take the organization from the
 * signed-in user. Codes leave through `listed`, which adds the rates of the day and whether
 * products can have them.
 */
import type { GstRateRule, GstRateRuleInput } from '@/features/setup/taxMaster/gstRateRule';
import {
  searchHsnCodes,
  type HsnCode as ListedCode,
  type HsnCodeDetail,
} from '@/features/setup/taxMaster/hsnCode';
import type { HsnImportRequest } from '@/features/setup/taxMaster/rateSheet';
import { todayIst } from '@/format/dates';

import { addRateRule, changeRateRule, ratesOf } from './gstRateRule';
import { addHsnCode, isLinkable, type HsnCode } from './hsnCode';
import { checkOrImportRates } from './rateSheet';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { pageOf } from '../server/pageOf';
import type { Service } from '../server/service';
import { settingsOf } from '../setup/settings';

/** The business's own HSN codes with their dated GST rates. */
export function taxMasterRoutes({ get, post, put }: Api, service: Service): void {
  const { state, now } = service;
  const codes = byId(state.hsnCodes, 'hsn_code.not_found');
  const rules = byId(state.gstRateRules, 'gst_rate_rule.not_found');
  // A function, because routes are set up once while the service runs on past midnight; a stored
  // day would go stale.
  const today = () => todayIst(now());

  get('/hsn-codes', 'signedIn', ({ user, query }) => {
    const found = searchHsnCodes(ownRecords(state.hsnCodes, user), query.search ?? '');
    return pageOf(found, query, (code) => listed(state, code, today()));
  });

  get('/hsn-codes/:id', 'signedIn', codes, (code): HsnCodeDetail => ({
    ...listed(state, code, today()),
    rules: state.gstRateRules.where({ hsnCodeId: code.id }),
  }));

  // The body is cast, not checked, here. `addHsnCode` takes only code and description from it, so
  // an id or organization sent along has no effect.
  post('/hsn-codes', everywhere('settings.manage'), ({ user, body }) =>
    listed(state, addHsnCode(state, user.organizationId, body as HsnCode), today()),
  );

  post('/hsn-codes/:id/rules', everywhere('settings.manage'), codes, (code, { body }) =>
    addRateRule(state, code, body as GstRateRuleInput, today()),
  );

  put('/gst-rates/rules/:id', everywhere('settings.manage'), rules, (rule, { body }) =>
    changeRateRule(state, rule, body as GstRateRule, today()),
  );

  // The body's `dryRun` tells a check from an import, so both use this route and need the same
  // permission.
  post('/tax/hsn/imports', everywhere('settings.manage'), ({ user, body, language }) =>
    checkOrImportRates(
      service,
      user.organizationId,
      body as HsnImportRequest & { dryRun: boolean },
      language,
    ),
  );
}

function listed(state: State, hsnCode: HsnCode, today: string): ListedCode {
  const { id, organizationId, code, description } = hsnCode;
  // Worked out at each answer from the current setting: if bills show 6 digits, 3004 can't be
  // linked but 30049099 can.
  const linkable = isLinkable(code, settingsOf(state, organizationId).hsnDigitsOnInvoice);
  return { id, code, description, ...ratesOf(state, hsnCode, today), linkable };
}
