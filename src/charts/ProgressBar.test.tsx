import { screen } from '@testing-library/react-native';

import { renderInApp } from '@/testing/renderInApp';

import { ProgressBar } from './ProgressBar';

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
