/*
 * Checks the arithmetic of `useResponsive` against a table of windows. Each case sets the window
 * size first, then renders the hook inside a rail and a pane context and compares class, content
 * width and gutter.
 */
import { renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { setWindow } from '@/testing/setWindow';

import { PaneContext, RailContext, useResponsive, type Pane } from './useResponsive';

const LIST_PANE: Pane = { name: 'list', width: 400, gutter: 16 };

interface Room {
  width: number;
  height: number;
  /**
   * Left out, it counts as true, like the default of `RailContext`.
   */
  rail?: boolean;
  pane?: Pane;
  is: ReturnType<typeof useResponsive>['sizeClass'];
  content: number;
  gutter: number;
}

// On a tablet the rail takes 88: 1280 - 88 - 2 * 24 is 1144. Without it 1232 would remain, which
// the cap cuts to 1200. A width of 20 less two gutters is negative and becomes 0. A pane's own
// width replaces the page's, 400 - 32 = 368, yet the class stays 'medium' because the window is a
// tablet's.
it.each<Room>([
  { width: 360, height: 800, is: 'compact', content: 328, gutter: 16 },
  { width: 800, height: 360, is: 'compact', content: 768, gutter: 16 },
  { width: 20, height: 800, is: 'compact', content: 0, gutter: 16 },
  { width: 800, height: 1280, is: 'medium', content: 664, gutter: 24 },
  { width: 960, height: 600, is: 'medium', content: 824, gutter: 24 },
  { width: 1024, height: 768, is: 'expanded', content: 888, gutter: 24 },
  { width: 1280, height: 800, is: 'expanded', content: 1144, gutter: 24 },
  { width: 1280, height: 800, rail: false, is: 'expanded', content: 1200, gutter: 24 },
  { width: 1280, height: 800, pane: LIST_PANE, is: 'medium', content: 368, gutter: 16 },
])('finds the room in %o', ({ width, height, rail = true, pane = null, is, content, gutter }) => {
  setWindow({ width, height });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <RailContext value={rail}>
      <PaneContext value={pane}>{children}</PaneContext>
    </RailContext>
  );
  expect(renderHook(useResponsive, { wrapper }).result.current).toMatchObject({
    sizeClass: is,
    contentWidth: content,
    gutter,
  });
});
