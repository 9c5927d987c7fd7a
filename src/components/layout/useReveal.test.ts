/*
 * Runs `revealInScroll` on fake views with fixed window positions and checks the offset it passes
 * to `scrollTo`, or that it makes no call.
 */
import { revealInScroll } from './useReveal';

const box = (top: number, height: number) => ({
  measureInWindow: (tell: (left: number, top: number, width: number, height: number) => void) =>
    tell(0, top, 360, height),
});

/** A scroll view from 100 to 600 in the window, its content scrolled up by 200. */
const formScrolledBy200 = (scrollTo: jest.Mock) => ({
  scrollTo,
  // The content's top at -100 lies 200 above the frame's top at 100, which is what makes it
  // scrolled by 200.
  getNativeScrollRef: () => box(100, 500),
  getInnerViewRef: () => box(-100, 2000),
});

// With a margin of 16, the field at 580 ends 56 too low: 200 + 56 = 256. One at 90 goes to 90 +
// 100 - 16 = 174. A height of 468 plus both margins exactly fills 500, so nothing moves; 480
// doesn't fit and its top wins.
it.each([
  { field: 'with room on both sides', top: 116, height: 468, scrollsTo: undefined },
  { field: 'whose end hides behind the keyboard', top: 580, height: 60, scrollsTo: 256 },
  { field: 'above the edge', top: 90, height: 60, scrollsTo: 174 },
  { field: 'taller than the room', top: 200, height: 480, scrollsTo: 284 },
  { field: 'at the very beginning', top: -100, height: 60, scrollsTo: 0 },
])('scrolls a field $field to $scrollsTo', async ({ top, height, scrollsTo }) => {
  const scrollTo = jest.fn();
  revealInScroll(formScrolledBy200(scrollTo), box(top, height));
  // Measuring goes through promises, so the scroll comes only after the call has returned.
  await new Promise(setImmediate);
  expect(scrollTo.mock.calls).toEqual(scrollsTo === undefined ? [] : [[{ y: scrollsTo, animated: true }]]);
});

it('brings a search to the upper end, with what it finds below it', async () => {
  const scrollTo = jest.fn();
  revealInScroll(formScrolledBy200(scrollTo), box(400, 60), { atTop: true });
  await new Promise(setImmediate);
  expect(scrollTo).toHaveBeenCalledWith({ y: 484, animated: true });
});

it('stays where it is when the field has gone in the meantime', async () => {
  const scrollTo = jest.fn();
  // The throw rejects the measuring promise, and `revealInScroll` swallows it.
  const gone = {
    measureInWindow: () => {
      throw new Error('unmounted');
    },
  };
  revealInScroll(formScrolledBy200(scrollTo), gone);
  await new Promise(setImmediate);
  expect(scrollTo).not.toHaveBeenCalled();
});
