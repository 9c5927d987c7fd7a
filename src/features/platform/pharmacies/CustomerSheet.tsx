/*
 * Shows one pharmacy's facts and AI use in a bottom sheet, with a footer button that blocks or
 * unblocks it. The pharmacy comes from the parent and is never changed here: after either action
 * `onChanged` tells the parent, and the sheet changes its button and banner when a newer record
 * comes down. Blocking goes through a second dialog that asks for a message, while unblocking is
 * sent at once.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { Text } from '@/components/display/Text';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { FieldsDialog } from '@/components/overlays/FieldsDialog';
import { BottomSheet } from '@/components/overlays/ModalHost';
import { useRecordAction } from '@/data/useRecordAction';
import { formatRelative } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useNow } from '@/format/useNow';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { newId } from '@/platform/newId';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { blockPharmacy, shownName, unblockPharmacy, type PlatformCustomer } from './platformCustomer';
import { pharmacyFacts } from './platformCustomerTexts';

interface CustomerSheetProps {
  visible: boolean;
  /**
   * The `blocked` flag of this record alone decides between the two footer buttons and whether the
   * banner shows, so a stale record offers the wrong action.
   */
  pharmacy: PlatformCustomer;
  /** Gives the pharmacy as it is by now. */
  reload: () => Promise<PlatformCustomer | undefined>;
  onDismiss: () => void;
  /** The pharmacy was blocked or unblocked. */
  onChanged: () => void;
}

/** All that the service knows of a pharmacy's use, and whether its people may come in. */
export function CustomerSheet({ visible, pharmacy, reload, onDismiss, onChanged }: CustomerSheetProps) {
  // Also names the AI features. Dots separate the levels of a translation key, so
  // `prescription.image` is looked up as `prescription_image`; a feature without a text, such as
  // `palm.reading`, is shown by its raw name through `defaultValue`.
  const t = useT();
  const { api } = useAuth();
  const { colors } = useAppTheme();
  const { show } = useSnackbar();
  // Shared by the banner and the facts, so that their relative times are counted from the same
  // moment.
  const now = useNow();
  // Concerns the message dialog only; the sheet stays open beneath it and is closed by the parent
  // through `visible`.
  const [isBlocking, setIsBlocking] = useState(false);
  // `actAtOnce` hands the pharmacy to `send` without a question first, and the idempotency key
  // comes from the hook. `onDone` holds what must wait for success: the snackbar and the parent's
  // reload. After a refusal the record stays blocked, the error shows in the sheet and the button
  // can be pressed again.
  const unblock = useRecordAction({
    send: (asked: PlatformCustomer, { idempotencyKey }) => unblockPharmacy(api, asked, idempotencyKey),
    onDone: () => {
      show(t('platform.customers.unblocked'), { tone: 'success' });
      onChanged();
    },
  });
  const failure = formMessage(unblock.dialog.error);
  /** What its people read; perhaps a colleague has just blocked it in other words. */
  const wordsFor = (customer: PlatformCustomer | undefined) => ({
    message: customer?.blockedMessage ?? t('platform.customers.blockDefault'),
  });

  // The message dialog starts with the pharmacy's last blocking message or else the default one.
  // `latest` fetches the record again; if the pharmacy is gone from the list, `reload` gives
  // undefined and `wordsFor` falls back on the default.
  return (
    <>
      <BottomSheet
        visible={visible}
        title={shownName(pharmacy)}
        onDismiss={onDismiss}
        testID="customer-sheet"
        footer={
          pharmacy.blocked ? (
            <AppButton
              fullWidth
              icon="lock-open-variant-outline"
              title={t('platform.customers.unblock')}
              loading={unblock.dialog.busy}
              onPress={() => unblock.actAtOnce(pharmacy)}
              testID="customer-unblock"
            />
          ) : (
            <AppButton
              fullWidth
              variant="destructive"
              icon="cancel"
              title={t('platform.customers.block')}
              onPress={() => setIsBlocking(true)}
              testID="customer-block"
            />
          )
        }
      >
        <View style={styles.content}>
          {pharmacy.blocked && (
            <InlineBanner
              tone="error"
              title={t('platform.customers.blockedSince', {
                when: formatRelative(pharmacy.blockedAt, { now }),
              })}
              message={pharmacy.blockedMessage ?? ''}
              testID="customer-blocked-banner"
            />
          )}
          {failure && <InlineBanner tone="error" message={failure} />}
          <View>
            {pharmacyFacts(pharmacy, now).map((fact) => (
              <Fact key={fact.label} {...fact} />
            ))}
          </View>
          {pharmacy.aiByFeature.length > 0 && (
            <View testID="customer-ai-features">
              {pharmacy.aiByFeature.map(({ feature, calls, costInr }) => (
                <Fact
                  key={feature}
                  label={t(`platform.customers.features.${feature.replaceAll('.', '_')}` as TextKey, {
                    defaultValue: feature,
                  })}
                  value={t('platform.customers.featureValue', { calls, cost: formatInr(costInr) })}
                />
              ))}
            </View>
          )}
          <Text variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
            {t('platform.customers.estimates')}
          </Text>
        </View>
      </BottomSheet>
      <FieldsDialog
        visible={isBlocking}
        destructive
        title={t('platform.customers.blockTitle', { name: shownName(pharmacy) })}
        message={t('platform.customers.blockBody')}
        fields={[
          {
            key: 'message',
            label: t('platform.customers.blockMessage'),
            helper: t('platform.customers.blockMessageHelp'),
            required: true,
            multiline: true,
          },
        ]}
        initial={wordsFor(pharmacy)}
        latest={async () => wordsFor(await reload())}
        confirmLabel={t('platform.customers.block')}
        onDismiss={() => setIsBlocking(false)}
        onConfirm={async ({ message = '' }) => {
          // Awaited before anything else: when the server refuses, the error leaves this callback
          // here, so the dialog is not closed, no success is shown and the typed message is kept.
          await blockPharmacy(api, pharmacy, message, newId());
          setIsBlocking(false);
          show(t('platform.customers.blockedDone'), { tone: 'success' });
          // Makes the parent load the list again; the record that comes back is what turns the
          // footer button into the unblocking one.
          onChanged();
        }}
        testID="customer-block-dialog"
      />
    </>
  );
}

/**
 * One line of label and value. An empty value is drawn as a dash, which is what an owner with
 * neither name nor user name comes to; the value can be selected for copying.
 */
function Fact({ label, value, testID }: { label: string; value: string; testID?: string }) {
  const { colors } = useAppTheme();
  return (
    <View style={styles.fact}>
      <Text variant="bodyMedium" style={[styles.label, { color: colors.onSurfaceVariant }]}>
        {label}
      </Text>
      <Text variant="bodyMedium" selectable style={styles.value} testID={testID}>
        {value || '—'}
      </Text>
    </View>
  );
}

/**
 * The label keeps its width up to 45% of the row and the value takes the rest. `minWidth: 0` lets
 * the value become narrower than its longest word, without which a long one could push the row too
 * wide.
 */
const styles = StyleSheet.create({
  content: { gap: spacing.lg, paddingBottom: spacing.sm },
  fact: { flexDirection: 'row', gap: spacing.lg, paddingVertical: spacing.sm },
  label: { flexShrink: 0, maxWidth: '45%' },
  // A long address breaks within its words.
  value: { flex: 1, minWidth: 0, textAlign: 'right' },
});
