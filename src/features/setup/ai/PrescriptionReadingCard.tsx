/*
 * Shows whether prescription text and photos of a branch may be read by an AI provider, or an
 * error with a retry when the settings couldn't be loaded. It keeps no state: each press is
 * reported through `onChange`, and the switch moves when the owner passes the changed settings
 * back in. Which switches and notes appear depends on the provider and on what is on at present.
 */
import { formMessage } from '@/api/formErrors';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import type { PrescriptionSettings, PrescriptionSwitches } from './prescriptionSettings';

interface PrescriptionReadingCardProps {
  branchName: string;
  /** With the switches as they stand on the form; null when they couldn't be loaded. */
  settings: PrescriptionSettings | null;
  /**
   * Used only while `settings` is null; without a message of its own, a general text takes its
   * place.
   */
  error: Error | null;
  onRetry: () => void;
  /**
   * Gets just the switch that was pressed, so the owner has to merge it with the other one.
   */
  onChange: (changes: Partial<PrescriptionSwitches>) => void;
}

/** The settings for which papers of a branch an AI provider may read. */
export function PrescriptionReadingCard({
  branchName,
  settings,
  error,
  onRetry,
  onChange,
}: PrescriptionReadingCardProps) {
  const t = useT();
  return (
    <AppCard
      icon="file-document-edit-outline"
      iconTone="teal"
      title={t('setup.ai.rx.title', { branch: branchName })}
      subtitle={t('setup.ai.rx.subtitle')}
      testID="ai-settings-rx"
    >
      {settings ? (
        <Switches settings={settings} onChange={onChange} />
      ) : (
        <InfoNote
          tone="error"
          action={{
            label: t('common.actions.tryAgain'),
            onPress: onRetry,
            testID: 'ai-settings-rx-retry',
          }}
        >
          {formMessage(error) || t('setup.ai.rx.loadFailed')}
        </InfoNote>
      )}
    </AppCard>
  );
}

interface SwitchesProps {
  settings: PrescriptionSettings;
  onChange: (changes: Partial<PrescriptionSwitches>) => void;
}

/** Only what the provider can read is offered; what is on can always be switched off. */
function Switches({ settings, onChange }: SwitchesProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // The two switches may hold unsaved values, so the conditions below follow the form and not what
  // the server has stored.
  const { providerConfigured, provider, providerReadsImages, textAiEnabled, imageAiEnabled } = settings;
  const muted = { color: colors.onSurfaceVariant };
  // `as const` keeps the keys as literals, so each one forms an exact translation key. The four
  // texts are shown as one note, a line for each.
  const warnings = (['before1', 'before2', 'before3', 'before4'] as const).map((line) =>
    t(`setup.ai.rx.${line}`),
  );
  // A switch is shown when it can be turned on or is on already. Without a provider, with text on
  // and photos off, only the text switch appears, and it goes as soon as it is turned off. With a
  // provider that can't read images, a photo switch that is still on stays beside the note saying
  // so.
  return (
    <>
      {providerConfigured ? (
        <Text variant="bodyMedium" style={muted}>
          {t('setup.ai.rx.provider', { provider: provider ?? '' })}
        </Text>
      ) : (
        <InfoNote compact tone="neutral" testID="ai-settings-no-provider">
          {t('setup.ai.rx.noProvider')}
        </InfoNote>
      )}
      {(providerConfigured || textAiEnabled) && (
        <SwitchRow
          label={t('setup.ai.rx.text')}
          description={t('setup.ai.rx.textHint')}
          value={textAiEnabled}
          onValueChange={(isOn) => onChange({ textAiEnabled: isOn })}
          testID="ai-settings-rx-text"
        />
      )}
      {((providerConfigured && providerReadsImages) || imageAiEnabled) && (
        <SwitchRow
          label={t('setup.ai.rx.photo')}
          description={t('setup.ai.rx.photoHint')}
          value={imageAiEnabled}
          onValueChange={(isOn) => onChange({ imageAiEnabled: isOn })}
          testID="ai-settings-rx-photo"
        />
      )}
      <InfoNote tone="warning" title={t('setup.ai.rx.beforeTitle')} testID="ai-settings-rx-photo-note">
        {warnings.join('\n')}
      </InfoNote>
      {providerConfigured && !providerReadsImages && (
        <Text variant="bodyMedium" style={muted}>
          {t('setup.ai.rx.noImages')}
        </Text>
      )}
    </>
  );
}
