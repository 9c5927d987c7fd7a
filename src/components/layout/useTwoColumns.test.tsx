/*
 * Checks `useTwoColumns` for three windows, each set before the hook is rendered inside a pane
 * context.
 */
import { renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { setWindow } from '@/testing/setWindow';

import { PaneContext, type Pane } from './useResponsive';
import { useTwoColumns } from './useTwoColumns';

/**
 * Wide enough to count as 'expanded' by itself, 1200 - 48 = 1152, so that only the presence of a
 * pane can turn the two columns off.
 */
const WIDE_DETAIL: Pane = { name: 'detail', width: 1200, gutter: 24 };

it.each([
  { on: 'a large tablet', width: 1280, height: 800, pane: null, two: true },
  { on: 'the same tablet upright', width: 800, height: 1280, pane: null, two: false },
  { on: 'the widest window, beside a list', width: 1600, height: 900, pane: WIDE_DETAIL, two: false },
])('a long form on $on is in two columns: $two', ({ width, height, pane, two }) => {
  setWindow({ width, height });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <PaneContext value={pane}>{children}</PaneContext>
  );
  expect(renderHook(useTwoColumns, { wrapper }).result.current).toBe(two);
});
