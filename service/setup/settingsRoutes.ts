import type { Settings as SettingsAnswer, SettingsChanges } from '@/features/setup/settings/settings';
import type { Language } from '@/i18n/languages';

import { gstGuidance } from './gstGuidance';
import { switchCreditAndPoints } from './paymentMethod';
import { checkSettings, settingsOf, type Settings } from './settings';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { nextVersion } from '../server/nextVersion';
import type { Service } from '../server/service';

export function settingsRoutes({ get, put }: Api, { state }: Service): void {
  const answer = ({ id, ...settings }: Settings, language: Language): SettingsAnswer => ({
    ...settings,
    ...gstGuidance(state.organizations.get(id)?.turnoverBand, language),
  });

  get('/organization/settings', 'signedIn', ({ user, language }) =>
    answer(settingsOf(state, user.organizationId), language),
  );

  put('/organization/settings', everywhere('settings.manage'), ({ user, body, language }) => {
    const before = settingsOf(state, user.organizationId);
    const version = nextVersion(before, body);
    const saved = state.settings.put({ ...checkSettings(before, body as SettingsChanges), version });
    switchCreditAndPoints(state, before, saved);
    return answer(saved, language);
  });
}
