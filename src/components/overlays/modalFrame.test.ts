/*
 * Checks the sizes and margins that modalFrame works out for a phone-sized window and for
 * variations of it.
 */
import { modalFrame, type Room } from './modalFrame';

const PHONE: Room = {
  width: 360,
  height: 800,
  insets: { top: 24, right: 0, bottom: 0, left: 0 },
  gutter: 16,
  keyboardHeight: 0,
};

test('a dialog keeps clear of the edges, and stands above the keyboard', () => {
  // Width is 360 less two gutters of 16; height is 800 less the top inset of 24 and two margins of
  // 44.
  expect(modalFrame('dialog', PHONE).surface).toMatchObject({ width: 328, maxHeight: 688 });
  expect(modalFrame('dialog', { ...PHONE, width: 1280, gutter: 24 }).surface.width).toBe(560);
  // The open keyboard cuts the margin to 16: 800 - 24 - 300 - 2 × 16 = 444, with 16 + 300 below.
  expect(modalFrame('dialog', { ...PHONE, keyboardHeight: 300 }).surface).toMatchObject({
    maxHeight: 444,
    marginTop: 16,
    marginBottom: 316,
  });
});

// Nine tenths of 800 is 720; of 200 it is 180, so the 176 under the top inset wins.
test.each([
  ['a tall window', PHONE, 720],
  ['a window with hardly any height', { ...PHONE, height: 200 }, 176],
])('a sheet leaves the top of %s free', (_window, room, maxHeight) => {
  expect(modalFrame('sheet', room).surface).toMatchObject({ maxHeight, height: undefined });
  expect(modalFrame('sheet', room, { fill: true }).surface).toMatchObject({ maxHeight, height: maxHeight });
});

test('what stands in a sheet ends above the keyboard and the system bar', () => {
  const room = { ...PHONE, insets: { ...PHONE.insets, bottom: 16 }, keyboardHeight: 300 };
  expect(modalFrame('sheet', room).surface.paddingBottom).toBe(316);
});
