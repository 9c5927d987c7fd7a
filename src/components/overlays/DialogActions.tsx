import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { useMainButton } from '@/platform/mainButton';
import { spacing } from '@/theme/tokens';

import { AppButton } from '../buttons/AppButton';
import { useKeyboardCramped } from '../layout/useKeyboard';
import { useResponsive } from '../layout/useResponsive';

export interface DialogActionsProps {
  onDismiss: () => void;
  cancelLabel?: string;
  confirmLabel?: string;
  /** Without it there is nothing to confirm, only a way out. */
  onConfirm?: () => void;
  /** What is confirmed takes something away for good. */
  destructive?: boolean;
  /** The confirmed action is under way; until it ends there is no way out. */
  loading?: boolean;
  confirmDisabled?: boolean;
  confirmTestID?: string;
  cancelTestID?: string;
}

/** Below this width, or with a longer label, the buttons stand one above the other. */
const SIDE_BY_SIDE_WIDTH = 400;
const SIDE_BY_SIDE_LABEL = 18;

/** The buttons at the end of a dialog. */
export function DialogActions({
  onDismiss,
  cancelLabel,
  confirmLabel,
  onConfirm,
  destructive = false,
  loading = false,
  confirmDisabled = false,
  confirmTestID,
  cancelTestID,
}: DialogActionsProps) {
  const t = useT();
  const { width } = useResponsive();
  const isCramped = useKeyboardCramped();
  const confirmButton = useRef<View>(null);
  useMainButton(confirmButton);
  const wayOut = cancelLabel ?? t('common.actions.cancel');
  const labels = [wayOut, onConfirm ? (confirmLabel ?? '') : ''];
  // Above a keyboard the room of a second row belongs to the field that is typed in.
  const isNarrow = width < SIDE_BY_SIDE_WIDTH && !isCramped;
  const isStacked = isNarrow || labels.some((label) => label.length > SIDE_BY_SIDE_LABEL);

  const confirm = onConfirm && (
    <AppButton
      key="confirm"
      ref={confirmButton}
      variant={destructive ? 'destructiveFilled' : 'primary'}
      title={confirmLabel}
      onPress={() => onConfirm()}
      loading={loading}
      disabled={confirmDisabled}
      fullWidth={isStacked}
      testID={confirmTestID}
    />
  );
  const cancel = (
    <AppButton
      key="cancel"
      variant="text"
      title={wayOut}
      onPress={() => onDismiss()}
      disabled={loading}
      fullWidth={isStacked}
      testID={cancelTestID}
    />
  );

  return (
    <View style={[styles.row, isStacked && styles.stack]}>
      {isStacked ? [confirm, cancel] : [cancel, confirm]}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { width: '100%', flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: spacing.sm },
  stack: { flexDirection: 'column', flexWrap: 'nowrap' },
});
