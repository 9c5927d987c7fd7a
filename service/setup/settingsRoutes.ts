/*
 * Serves the settings of the caller's organization and takes changes to them. Both routes answer
 * in the same form: the stored settings without their id, plus guidance worked out from the
 * turnover band at that moment and in the caller's language, so it is never stored and can't go
 * stale.
 */
import type { OrganizationSettings, SettingsChanges } from '@/features/setup/settings/organizationSettings';
import type { Language } from '@/i18n/languages';

import { gstGuidance } from './gstGuidance';
import { changeSettings, settingsOf, type Settings } from './settings';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

export function settingsRoutes({ get, put }: Api, { state }: Service): void {
  const answer = ({ id, ...settings }: Settings, language: Language): OrganizationSettings => ({
    ...settings,
    ...gstGuidance(state.organizations.get(id)?.turnoverBand, language),
  });

  get('/organization/settings', 'signedIn', ({ user, language }) =>
    answer(settingsOf(state, user.organizationId), language),
  );

  put('/organization/settings', everywhere('settings.manage'), ({ user, body, language }) =>
    answer(changeSettings(state, user.organizationId, body as SettingsChanges), language),
  );
}
