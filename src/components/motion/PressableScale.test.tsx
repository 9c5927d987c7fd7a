/*
 * Renders the surface under the light theme and checks it from outside: which element takes the
 * margin and the hitSlop, and whether presses arrive. The outermost element is the wrapper or the
 * animated frame, depending on the props, so what is expected of it tells which of the two was
 * built.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet, Text, type ViewStyle } from 'react-native';
import { ThemeProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { PressableScale, type PressableScaleProps } from './PressableScale';

const show = (props: PressableScaleProps) =>
  render(
    <ThemeProvider theme={lightTheme}>
      <PressableScale {...props}>
        <Text>Today’s sales</Text>
      </PressableScale>
    </ThemeProvider>,
  );

const outermost = () => screen.root;
const styleOf = (element: { props: { style?: ViewStyle } }) => StyleSheet.flatten(element.props.style);

it('is placed by a wrapper when the frame would clip the touches around it', () => {
  const onPress = jest.fn();
  const style = { marginTop: 8, borderRadius: 12, padding: 16 };
  const { unmount } = show({ style, onPress, hitSlop: 8 });
  expect(outermost()).toHaveProp('hitSlop', 8);
  expect(styleOf(outermost())).toEqual({ marginTop: 8 });
  expect(screen.getAllByRole('button')).toHaveLength(1);
  fireEvent.press(screen.getByText('Today’s sales'));
  // The wrapper carries the same onPress as the button inside, so one press on each adds up to two
  // calls.
  fireEvent.press(outermost());
  expect(onPress).toHaveBeenCalledTimes(2);
  unmount();

  // Without hitSlop there is no wrapper, so margin, radius and clipping all sit on the frame.
  show({ style, onPress });
  expect(styleOf(outermost())).toMatchObject({ marginTop: 8, borderRadius: 12, overflow: 'hidden' });
});

it('neither clips nor reacts while it is disabled', () => {
  const onPress = jest.fn();
  show({ style: { borderRadius: 12 }, hitSlop: 8, onPress, disabled: true });
  expect(styleOf(outermost())).not.toHaveProperty('overflow');
  fireEvent.press(screen.getByRole('button', { disabled: true }));
  expect(onPress).not.toHaveBeenCalled();
});
