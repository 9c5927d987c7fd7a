/*
 * Puts a dialog or sheet on the screen: a backdrop, the surface placed by `modalFrame`, and the
 * column with its content. `visible` drives it all: it enters the layer among the open dialogs,
 * listens for the back button and starts the fade. A press outside or the back button only calls
 * `onDismiss`; nothing closes until the caller turns `visible` to false. Focus follows the motion,
 * to the title after opening and by `leadBack` after closing or on an early unmount.
 */
import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, BackHandler, Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { focusElement, type FocusTarget } from '@/platform/accessibility';
import { holdKeyboard } from '@/platform/dialog';
import { motion, timing } from '@/theme/motion';
import { useAppTheme } from '@/theme/useAppTheme';

import { leadBack, useDialogLayer } from './DialogLayer';
import { ModalColumn, type ModalContent } from './ModalColumn';
import { modalFrame, type Presentation, type SheetSize } from './modalFrame';
import { useBottomCover } from '../layout/useBottomCover';
import { useKeyboardTight, useKeyboardVisible } from '../layout/useKeyboard';
import { useMeasured } from '../layout/useMeasured';
import { useResponsive, useSafeInsets } from '../layout/useResponsive';
import { useBillingPath } from '../motion/BillingPath';
import { useReducedMotion } from '../motion/useMotion';

/** How a screen opens and closes any dialog or sheet. */
export interface DialogControl {
  visible: boolean;
  onDismiss: () => void;
  /** What opened it; the screen reader returns there. */
  returnFocusRef?: FocusTarget;
}

/**
 * What is omitted here `OpenModal` fills in itself from its refs and measurements, so a caller
 * can't set it; `visible` comes back through `DialogControl`.
 */
export interface ModalProps
  extends
    DialogControl,
    Omit<ModalContent, 'visible' | 'isTight' | 'titleRef' | 'onFooterLayout' | 'ref'>,
    SheetSize {
  /** False keeps it open whatever is pressed outside it. */
  dismissable?: boolean;
}

/**
 * A dialog or sheet while it is open. It stands clear of the keyboard, takes the screen reader's focus and
 * gives it back.
 */
export function OpenModal({
  visible,
  onDismiss,
  dismissable = true,
  returnFocusRef,
  maxHeightRatio,
  ...content
}: ModalProps) {
  const t = useT();
  const { app, colors } = useAppTheme();
  const { width, height, gutter } = useResponsive();
  const insets = useSafeInsets();
  const { height: keyboardHeight } = useKeyboardVisible();
  const titleRef = useRef<View>(null);
  const column = useRef<View>(null);
  const layer = useDialogLayer(visible);

  const { presentation, fill, testID } = content;
  const { opacity, offset } = useModalMotion({
    presentation,
    visible,
    title: titleRef,
    opener: returnFocusRef,
  });
  const room = { width, height, insets, gutter, keyboardHeight };
  const isTight = useKeyboardTight();
  const frame = modalFrame(presentation, room, { fill, maxHeightRatio: isTight ? 1 : maxHeightRatio });

  const [footerHeight = 0, measureFooter] = useMeasured('height');
  // With a footer 60 high and a bottom inset of 34 the cover is 94. It drops to 0 as soon as the
  // sheet starts to leave, not when it has gone.
  const hasButtonsBelow = visible && presentation === 'sheet' && !isTight;
  useBottomCover(hasButtonsBelow ? footerHeight + insets.bottom : 0, visible);

  // The result says whether the dialog is still open, not whether it was dismissed: with
  // `dismissable` false it is true although nothing was called.
  const leave = useEffectEvent(() => {
    if (visible && dismissable) onDismiss();
    return visible;
  });
  useEffect(() => (column.current ? holdKeyboard(column.current, () => leave()) : undefined), []);
  // Returning true keeps the press from handlers added earlier, so a dialog that can't be
  // dismissed doesn't let the screen behind it go back. One on its way out has given up its
  // listener.
  useEffect(() => {
    if (!visible) return;
    const back = BackHandler.addEventListener('hardwareBackPress', () => {
      leave();
      return true;
    });
    return () => back.remove();
  }, [visible]);

  return (
    <View
      {...layer}
      style={[StyleSheet.absoluteFill, { pointerEvents: visible ? 'auto' : 'none' }]}
      testID={testID && `${testID}-modal`}
    >
      <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: colors.backdrop, opacity }]}>
        <Pressable
          role="button"
          aria-label={t('common.actions.dismiss')}
          importantForAccessibility="no"
          disabled={!dismissable}
          onPress={onDismiss}
          style={StyleSheet.absoluteFill}
          testID={testID && `${testID}-modal-backdrop`}
        />
      </Animated.View>
      <View style={[styles.room, visible ? styles.open : styles.leaving, insets, frame.place]}>
        <Animated.View
          style={[
            app.surfaces.sheet,
            frame.surface,
            { opacity },
            presentation === 'sheet' && { transform: [{ translateY: offset }] },
          ]}
        >
          <ModalColumn
            {...content}
            visible={visible}
            isTight={isTight}
            ref={column}
            titleRef={titleRef}
            onFooterLayout={measureFooter}
          />
        </Animated.View>
      </View>
    </View>
  );
}

interface ModalMotionOptions {
  presentation: Presentation;
  visible: boolean;
  title: FocusTarget;
  opener?: FocusTarget;
}

/** How far below its place a sheet starts and ends. */
const SLIDE = 24;

/**
 * `ModalHost` takes away what has closed after 300 ms, so a longer closing time would be cut
 * short; the 200 of a sheet leaves 100 to spare.
 */
const TIMES = {
  dialog: { opening: motion.duration.normal, closing: motion.duration.normal },
  sheet: { opening: motion.duration.sheet, closing: 200 },
  sheetInHaste: { opening: motion.duration.fast, closing: motion.duration.fast },
};

/**
 * Fades a dialog or sheet in and out, and slides a sheet. When it has come, the screen reader goes to its title,
 * and when it has gone, back to what opened it, also when it went at once.
 */
function useModalMotion({ presentation, visible, title, opener }: ModalMotionOptions) {
  const reduced = useReducedMotion();
  const isInHaste = useBillingPath();
  const [opacity] = useState(() => new Animated.Value(0));
  // Derived from the opacity, so one animation moves both: at 0.25 a sheet is still 18 below its
  // place. `reduced` counts only as it was at the first render.
  const [offset] = useState(() =>
    opacity.interpolate({ inputRange: [0, 1], outputRange: [reduced ? 0 : SLIDE, 0] }),
  );
  // True from the start of each motion until focus was given back, so also all the while the
  // dialog stands open.
  const owesFocus = useRef(false);
  const navigation = use(NavigationContext);

  const slide = useEffectEvent(() => {
    const times = TIMES[presentation === 'sheet' && isInHaste ? 'sheetInHaste' : presentation];
    return timing(opacity, visible ? 1 : 0, {
      duration: visible ? times.opening : times.closing,
      easing: visible ? motion.easing.emphasizedDecelerate : motion.easing.emphasizedAccelerate,
      reduced,
    });
  });
  // The flag falls first, so that an unmount after a finished closing doesn't move the focus a
  // second time.
  const giveBack = () => {
    owesFocus.current = false;
    // On another screen there is no way back to the opener.
    if (navigation?.isFocused() ?? true) leadBack(opener);
  };
  const moveFocus = useEffectEvent(() => (visible ? focusElement(title) : giveBack()));

  // When `visible` turns midway, the cleanup stops the old motion, which then ends with `finished`
  // false and moves no focus. A frame already asked for is cancelled too, or the title could take
  // the focus of a dialog that is closing.
  useEffect(() => {
    let nextFrame: number | undefined;
    owesFocus.current = true;
    const running = slide();
    running.start(({ finished }) => {
      if (finished) nextFrame = requestAnimationFrame(() => moveFocus());
    });
    return () => {
      running.stop();
      if (nextFrame !== undefined) cancelAnimationFrame(nextFrame);
    };
  }, [visible]);

  // For a dialog unmounted while open or before its closing ended. This frame isn't cancelled by
  // any cleanup, as it has to run after the unmount.
  const settleDebt = useEffectEvent(() => {
    if (owesFocus.current) requestAnimationFrame(giveBack);
  });
  useEffect(() => () => settleDebt(), []);

  return { opacity, offset };
}

/**
 * `room` lies over the backdrop; `box-none` lets presses beside the surface through to it.
 */
const styles = StyleSheet.create({
  room: { position: 'absolute', justifyContent: 'center' },
  open: { pointerEvents: 'box-none' },
  /** In a browser what stands in it would go on taking presses. */
  leaving: { pointerEvents: 'none' },
});
