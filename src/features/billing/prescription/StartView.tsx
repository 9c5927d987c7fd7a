/*
 * Shows the two points at which a reading waits for the user: before a photo is taken and after an
 * attempt has failed. Both views keep no state; consent, message and code come in as props, and
 * each press leaves through a callback. What they offer follows the device, as `useOcr` reports
 * it, so a missing scanner or picker means a missing button. Sending the photo to the AI provider
 * is a way of its own, with its own consent.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { STATUS_ICONS } from '@/components/display/icons';
import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useOcr } from '@/devices/photos/useOcr';
import { useT } from '@/i18n/useLanguage';
import { useIsOffline } from '@/platform/useIsOffline';
import { spacing } from '@/theme/tokens';

interface StartViewProps {
  onScan: () => void;
  onPick: () => void;
  /** The AI provider that may read the photo itself; null where the branch doesn't allow it. */
  aiProvider: string | null;
  hasConsent: boolean;
  /**
   * Receives the new value of the tick, so the parent can store it directly.
   */
  onConsent: (hasConsent: boolean) => void;
  /**
   * Can be pressed only with the consent ticked and a connection.
   */
  onSendToAi: () => void;
}

/** The ways to photograph a prescription, with what happens to the photo. */
export function StartView({ onScan, onPick, aiProvider, hasConsent, onConsent, onSendToAi }: StartViewProps) {
  const t = useT();
  // Scanner and picker are independent of each other: a device may offer both, one or neither.
  const { scanner, picker } = useOcr();
  const isOffline = useIsOffline();

  // Choosing a photo is the secondary button beside a scanner and the primary one without it.
  // Being offline disables the buttons but leaves them in place under the banner, while the
  // consent can still be ticked.
  return (
    <>
      <InfoNote testID="rx-read-intro">{t('prescriptions.start.intro')}</InfoNote>
      {isOffline && (
        <InlineBanner
          tone="warning"
          icon={STATUS_ICONS.noNetwork}
          message={t('prescriptions.start.offline')}
          testID="rx-read-offline"
        />
      )}
      <ButtonsRow>
        {scanner && (
          <AppButton
            icon="line-scan"
            title={t('prescriptions.start.scan')}
            disabled={isOffline}
            onPress={onScan}
            testID="rx-read-scan"
          />
        )}
        {picker && (
          <AppButton
            variant={scanner ? 'tonal' : 'primary'}
            icon="image-outline"
            title={t('prescriptions.read.choosePhoto')}
            disabled={isOffline}
            onPress={onPick}
            testID="rx-read-pick"
          />
        )}
      </ButtonsRow>
      {aiProvider && (
        <View style={styles.ai} testID="rx-read-cloud">
          <SectionHeader title={t('prescriptions.start.aiTitle')} />
          <InfoNote tone="warning">{t('prescriptions.start.aiWarning', { provider: aiProvider })}</InfoNote>
          <View style={styles.tick}>
            <ListRow
              title={t('prescriptions.start.consent')}
              checked={hasConsent}
              onPress={() => onConsent(!hasConsent)}
              testID="rx-read-photo-consent"
            />
          </View>
          <AppButton
            variant="tonal"
            title={t('prescriptions.start.sendToAi')}
            disabled={!hasConsent || isOffline}
            onPress={onSendToAi}
            testID="rx-read-photo"
          />
        </View>
      )}
    </>
  );
}

/** After these a photo that was taken before may still do. */
const CAMERA_FAILURES = ['scanner_unavailable', 'no_camera', 'camera_denied', 'camera_blocked'];

interface NotReadProps {
  message: string;
  /** The code with which the device refused to take a photo. */
  captureCode?: string;
  /**
   * Reached only after a refusal listed in `CAMERA_FAILURES`, and only where the device has a
   * picker.
   */
  onPick: () => void;
  onStartAgain: () => void;
}

/** Why there is no text of the prescription, and what may still help. */
export function NotRead({ message, captureCode = '', onPick, onStartAgain }: NotReadProps) {
  const t = useT();
  const { picker } = useOcr();
  // The photo button appears when the code says that the camera was the obstacle: 'camera_denied'
  // on a device with a picker gives both buttons. A missing or other code leaves just the way back
  // to the start, which is offered after every failure.
  return (
    <>
      <InfoNote tone="error" accessibilityLiveRegion="polite" testID="rx-read-error">
        {message}
      </InfoNote>
      {picker && CAMERA_FAILURES.includes(captureCode) && (
        <AppButton
          variant="tonal"
          icon="image-outline"
          title={t('prescriptions.read.choosePhoto')}
          onPress={onPick}
          testID="rx-read-pick-instead"
        />
      )}
      <AppButton
        variant="text"
        title={t('prescriptions.read.startAgain')}
        onPress={onStartAgain}
        testID="rx-read-back"
      />
    </>
  );
}

const styles = StyleSheet.create({
  ai: { gap: spacing.md },
  /** The row has sides of its own. */
  tick: { marginHorizontal: -spacing.lg },
});
