import { useDeferredValue, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { View } from 'react-native';
import { Modal } from 'react-native-paper';

import { useT } from '@/i18n/useLanguage';
import type { FocusTarget } from '@/platform/accessibility';
import { holdKeyboard } from '@/platform/dialog';
import { useAppTheme } from '@/theme/useAppTheme';

import { ModalColumn, type ModalContent } from './ModalColumn';
import { modalFrame, type SheetSize } from './modalFrame';
import { useModalMotion } from './useModalMotion';
import { useBottomCover } from '../layout/useBottomCover';
import { useKeyboardVisible } from '../layout/useKeyboard';
import { useMeasured } from '../layout/useMeasured';
import { useResponsive } from '../layout/useResponsive';
import { useSafeInsets } from '../layout/useSafeInsets';

/** How a screen opens and closes any dialog or sheet. */
export interface DialogControl {
  visible: boolean;
  onDismiss: () => void;
  /** What opened it; the screen reader returns there. */
  returnFocusRef?: FocusTarget;
}

export interface ModalProps
  extends DialogControl, Omit<ModalContent, 'visible' | 'titleRef' | 'onFooterLayout' | 'ref'>, SheetSize {
  /** False keeps it open whatever is pressed outside it. */
  dismissable?: boolean;
}

/** Stands clear of the keyboard, takes the screen reader's focus and gives it back. */
export function OpenModal({
  visible,
  onDismiss,
  dismissable = true,
  returnFocusRef,
  maxHeightRatio,
  ...content
}: ModalProps) {
  const t = useT();
  const { app } = useAppTheme();
  const { width, height, gutter } = useResponsive();
  const insets = useSafeInsets();
  const { height: keyboardHeight } = useKeyboardVisible();
  const titleRef = useRef<View>(null);
  // The kit's modal fades in only when it was there before, and draws its content a little later still.
  const isPrepared = useDeferredValue(true, false);
  const [column, setColumn] = useState<View | null>(null);

  const { presentation, fill, testID } = content;
  const offset = useModalMotion({
    presentation,
    visible,
    isDrawn: column !== null,
    title: titleRef,
    opener: returnFocusRef,
  });
  const room = { width, height, insets, gutter, keyboardHeight };
  const frame = modalFrame(presentation, room, { fill, maxHeightRatio });

  const [footerHeight = 0, measureFooter] = useMeasured('height');
  const hasButtonsBelow = visible && presentation === 'sheet';
  useBottomCover(hasButtonsBelow ? footerHeight + insets.bottom : 0, visible);

  const escape = useEffectEvent(() => {
    if (visible && dismissable) onDismiss();
  });
  useEffect(() => (column ? holdKeyboard(column, () => escape()) : undefined), [column]);

  return (
    <Modal
      visible={visible && isPrepared}
      onDismiss={onDismiss}
      dismissable={dismissable}
      overlayAccessibilityLabel={t('common.actions.dismiss')}
      style={frame.place}
      contentContainerStyle={[
        app.surfaces.sheet,
        frame.surface,
        presentation === 'sheet' && { transform: [{ translateY: offset }] },
      ]}
      testID={testID && `${testID}-modal`}
    >
      <ModalColumn
        {...content}
        visible={visible}
        ref={setColumn}
        titleRef={titleRef}
        onFooterLayout={measureFooter}
      />
    </Modal>
  );
}
