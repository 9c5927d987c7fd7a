import { t } from '@/i18n/translate';

/** Why the app asks for the microphone, in the interface language of the moment. */
export const MIC_RATIONALE = {
  get title() {
    return t('voice.mic.title');
  },
  get message() {
    return t('voice.mic.message');
  },
  get buttonPositive() {
    return t('voice.mic.allow');
  },
  get buttonNegative() {
    return t('common.actions.notNow');
  },
};
