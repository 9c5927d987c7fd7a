/*
 * Wraps `OutlinedInput` as a search field with a leading icon and a trailing slot for a spinner or
 * a clear button. The text lives with the caller; what is kept here is a ref to the platform's
 * input, through which the first focus, the clear button and a tap on the icon all work. The
 * background is worked out from the surface underneath and handed down, in place of the field's
 * usual one.
 */
import { useEffect, useEffectEvent, useImperativeHandle, useRef, type ReactNode } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { whenDrawn } from '@/platform/whenDrawn';
import { useAppTheme } from '@/theme/useAppTheme';

import { BesideInput, OutlinedInput, type OutlinedInputProps } from './OutlinedInput';
import { AppIconButton } from '../buttons/AppIconButton';
import { ACTION_ICONS } from '../display/icons';
import { SilentIcon } from '../display/SilentIcon';
import { Spinner } from '../display/Spinner';
import { useSurface, type Surface } from '../layout/useSurface';
import { HIDDEN } from '../motion/hidden';

export interface SearchInputProps extends Pick<
  OutlinedInputProps,
  'placeholder' | 'submitBehavior' | 'autoFocus' | 'container' | 'onFocus' | 'onBlur' | 'ref' | 'testID'
> {
  value: string;
  onChangeText: (text: string) => void;
  /** Gives the keyboard a search key. */
  onSubmitEditing?: (text: string) => void;
  /** The search is under way. */
  loading?: boolean;
}

const BUSY_SIZE = 20;

/** The text of a search, with a button that clears it. */
export function SearchInput({
  value,
  onChangeText,
  placeholder,
  onSubmitEditing,
  loading = false,
  autoFocus = false,
  container,
  ref,
  ...input
}: SearchInputProps) {
  const t = useT();
  const background = useSearchBackground(container);
  // The component has to focus the input itself, so it keeps its own ref and fills the caller's
  // `ref` from it.
  const platformInput = useRef<TextInput>(null);
  useImperativeHandle(ref, () => platformInput.current as TextInput);

  // The platform's own way is to do it once, when the field is drawn, and that may be long before it shows.
  const focusFirst = useEffectEvent(() =>
    autoFocus ? whenDrawn(() => platformInput.current?.focus()) : undefined,
  );
  // The empty list makes this run once after mounting, so a later change of `autoFocus` moves no
  // focus. What `whenDrawn` returns becomes the effect's cleanup.
  useEffect(() => focusFirst(), []);

  // Pressing the button can take the focus from the field, and the button goes once the text is
  // empty. Focusing the input again lets typing go on.
  const clear = () => {
    onChangeText('');
    platformInput.current?.focus();
  };

  // While loading, the spinner takes the place of the clear button, even when there is text.
  function end(): ReactNode {
    if (loading) {
      return (
        <View {...HIDDEN} style={styles.end}>
          <Spinner size={BUSY_SIZE} />
        </View>
      );
    }
    return (
      value !== '' && (
        <AppIconButton
          icon={ACTION_ICONS.close}
          accessibilityLabel={t('common.search.clear')}
          onPress={clear}
        />
      )
    );
  }

  return (
    <OutlinedInput
      takesScans
      value={value}
      onChangeText={onChangeText}
      placeholder={placeholder}
      accessibilityLabel={placeholder}
      background={background}
      autoCorrect={false}
      returnKeyType={onSubmitEditing && 'search'}
      onSubmitEditing={({ nativeEvent }) => onSubmitEditing?.(nativeEvent?.text ?? value)}
      start={
        <BesideInput input={platformInput} style={styles.start}>
          <SilentIcon icon={ACTION_ICONS.search} />
        </BesideInput>
      }
      end={end()}
      {...input}
      ref={platformInput}
    />
  );
}

/** The background of a search field, which has to differ from what it stands on. */
export function useSearchBackground(container: Surface | undefined): string {
  // `container` outranks the nearest surface, and with neither of them the field counts as
  // standing on a page.
  const { colors, dark } = useAppTheme();
  const surface = useSurface();
  if ((container ?? surface ?? 'page') === 'page') return colors.surface;
  return dark ? colors.surfaceContainerHigh : colors.surfaceContainer;
}

const styles = StyleSheet.create({
  start: { width: 48, alignItems: 'center' },
  end: { width: 48, alignItems: 'center' },
});
