import { useEffect, type RefObject } from 'react';
import { Keyboard, type HostInstance, type ScrollView, type View } from 'react-native';

import { spacing } from '@/theme/tokens';

import { useScreenLayout } from './useScreenLayout';
import { useReducedMotion } from '../motion/useMotion';

/** How long to wait until positions hold still, after the keyboard has come up or the layout has changed. */
export const REVEAL_DELAY_MS = 250;

const MARGIN = 16;

type Measurable = Pick<HostInstance, 'measureInWindow'>;

interface Revealing extends Pick<ScrollView, 'scrollTo'> {
  getNativeScrollRef?: () => Measurable | null;
  getInnerViewRef?: () => Measurable | null;
}

interface RevealOptions {
  animated?: boolean;
  /** Shows what follows the view, too: it comes to the upper end. */
  atTop?: boolean;
}

/** Scrolls just as far as it takes to show the whole view; does nothing when either is gone. */
export function revealInScroll(
  scrollView: Revealing,
  view: Measurable,
  { animated = true, atTop = false }: RevealOptions = {},
): void {
  const scrollTo = async () => {
    const [field, frame, content] = await Promise.all([
      measure(view),
      measure(scrollView.getNativeScrollRef?.() ?? scrollView),
      measure(scrollView.getInnerViewRef?.()),
    ]);
    const missingBelow = field.top + field.height + MARGIN - (frame.top + frame.height);
    const missingAbove = frame.top + MARGIN - field.top;
    if (!atTop && missingBelow <= 0 && missingAbove <= 0) return;

    const isTooTall = atTop || field.height + 2 * MARGIN > frame.height;
    const showsTop = field.top - content.top - MARGIN;
    const showsBottom = frame.top - content.top + missingBelow;
    scrollView.scrollTo({ y: Math.max(0, missingAbove > 0 || isTooTall ? showsTop : showsBottom), animated });
  };
  scrollTo().catch(() => undefined);
}

function measure(view: object | null | undefined): Promise<{ top: number; height: number }> {
  return new Promise((resolve, reject) => {
    if (!view || !('measureInWindow' in view)) return reject(new Error('Nothing to measure'));
    (view as Measurable).measureInWindow((_left, top, _width, height) => resolve({ top, height }));
  });
}

/** Brings a view of this screen, dialog or sheet into sight. */
export function useReveal(): (view: Measurable | null, options?: Pick<RevealOptions, 'atTop'>) => void {
  const { scrollRef } = useScreenLayout();
  const reduced = useReducedMotion();
  return (view, options) => {
    if (scrollRef?.current && view)
      revealInScroll(scrollRef.current, view, { ...options, animated: !reduced });
  };
}

type ScrollContent = ScrollView & { getInnerViewRef?: () => HostInstance | null };

/** Scrolls a view of the content to just below the upper edge; does nothing when either is gone. */
export function scrollToTop(
  scrollRef: RefObject<ScrollContent | null> | null | undefined,
  view: RefObject<View | null>,
  animated: boolean,
): void {
  const scrollView = scrollRef?.current;
  const content = scrollView?.getInnerViewRef?.();
  if (!content) return;
  view.current?.measureLayout(content, (_left, top) =>
    scrollView?.scrollTo({ y: Math.max(0, top - spacing.lg), animated }),
  );
}

/** Keeps the focused field above the keyboard, and its message in sight when an error makes it taller. */
export function useRevealWhileTyping(
  field: RefObject<View | null>,
  isFocused: boolean,
  message: string | null,
): void {
  const reveal = useReveal();

  useEffect(() => {
    if (!isFocused) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const revealSoon = () => {
      clearTimeout(timer);
      timer = setTimeout(() => reveal(field.current), REVEAL_DELAY_MS);
    };
    if (Keyboard.isVisible() || message) revealSoon();
    const listener = Keyboard.addListener('keyboardDidShow', revealSoon);
    return () => {
      listener.remove();
      clearTimeout(timer);
    };
  }, [field, isFocused, message, reveal]);
}
