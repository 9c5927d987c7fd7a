/*
 * Checks what the bar tells a screen reader, and the length from which it moves to a new value.
 */
import { render, screen } from '@testing-library/react-native';
import { StyleSheet, type ViewProps } from 'react-native';

import { renderInApp } from '@/testing/renderInApp';

import { ProgressBar } from './ProgressBar';

// 0.555 is rounded to 56, values beyond 0 and 1 stop at the ends, and NaN counts as 0.
it.each([
  [0.555, 56],
  [1.4, 100],
  [-0.2, 0],
  [NaN, 0],
])('reads a share of %p out as %i of 100', async (value, now) => {
  await renderInApp(<ProgressBar value={value} label="Credit used" />);

  expect(screen.getByRole('progressbar', { name: 'Credit used' })).toHaveAccessibilityValue({
    min: 0,
    max: 100,
    now,
  });
});

test('a new value grows or shrinks from the length that was seen before', () => {
  const { rerender } = render(<ProgressBar value={0.5} label="Counted" />);
  const startOf = (value: number) => {
    rerender(<ProgressBar value={value} label="Counted" />);
    // The filled part has its new width at once; only its scale still holds the old length.
    const parts = screen.getByRole('progressbar').findAll((part: { props: ViewProps }) => {
      return StyleSheet.flatten(part.props.style)?.width === `${value * 100}%`;
    });
    const { transform } = StyleSheet.flatten(parts.at(-1)?.props.style);
    // The length seen at the start: 0.75 × (0.5 / 0.75) = 0.5.
    return value * transform[0].scaleX;
  };
  expect([startOf(0.75), startOf(0.25), startOf(0.5)]).toEqual([0.5, 0.75, 0.25]);
});
