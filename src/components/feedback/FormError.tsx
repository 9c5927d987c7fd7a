/*
 * Shows why saving failed and brings the note into view when its text changes. Without text
 * nothing is drawn or scrolled; otherwise an effect, run once the note is mounted, moves either
 * the form's own scroll view or whatever `reveal` finds.
 */
import { useEffect, useEffectEvent, useRef, type RefObject } from 'react';
import { View, type ScrollView } from 'react-native';

import { messageText, type Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { InfoNote } from './InfoNote';
import { scrollToTop, useReveal } from '../layout/useReveal';
import { FadeInView } from '../motion/FadeInView';
import { useReducedMotion } from '../motion/useMotion';

interface FormErrorProps {
  message: Message;
  /** The form's scroll view, which then puts the error at its top; else the error just comes into sight. */
  scrollRef?: RefObject<ScrollView | null>;
  testID?: string;
}

/** Says why a form was not saved. */
export function FormError({ message, scrollRef, testID = 'form-error' }: FormErrorProps) {
  const text = messageText(message, useT());
  const reduced = useReducedMotion();
  const note = useRef<View>(null);

  const reveal = useReveal();

  // As an effect event it reads the current scroll view and motion setting without depending on
  // them, so a change of either does not scroll again.
  const show = useEffectEvent(() => {
    if (scrollRef?.current) scrollToTop(scrollRef, note, !reduced);
    else reveal(note.current);
  });
  // The same text twice in a row does not scroll again.
  useEffect(() => {
    if (text) show();
  }, [text]);

  if (!text) return null;
  return (
    <View ref={note} collapsable={false}>
      <FadeInView duration="fast" from={{ translateY: -spacing.xs }}>
        <InfoNote tone="error" accessibilityRole="alert" accessibilityLiveRegion="polite" testID={testID}>
          {text}
        </InfoNote>
      </FadeInView>
    </View>
  );
}
