/*
 * Checks the scroll position's rules by calling its methods directly, without drawing anything.
 * Offsets, sizes and the folded state live inside one position, so each case creates its own,
 * while steps within a case build on each other.
 */
import { createScrollPosition } from './createScrollPosition';

describe('the scrolling header', () => {
  it('counts as gone once less than 32 of it still shows', () => {
    const position = createScrollPosition();
    position.measureHeader(120);
    const isGoneAt = (offset: number) => {
      position.move(offset);
      return position.isPastHeader();
    };
    // The limit is 120 - 32 = 88 and must be exceeded, so 88 itself still counts as showing, on
    // the way back too.
    expect([88, 89, 120, 88, 0].map(isGoneAt)).toEqual([false, true, true, false, false]);
  });

  it('ignores measurements that say nothing new', () => {
    const position = createScrollPosition();
    [120, 120.4, NaN].forEach(position.measureHeader);
    expect(position.headerEnd()).toBe(88);
  });
});

describe('the floating button', () => {
  it('folds only where scrolling comes to rest more than 24 down', () => {
    const position = createScrollPosition();
    const foldsAt = (offset: number) => {
      position.move(offset);
      const inMotion = position.restsScrolled();
      position.restHere();
      return [inMotion, position.restsScrolled()];
    };
    // The last row starts out folded from resting at 25; moving to 10 changes nothing until the
    // body rests there.
    expect([24, 25, 10].map(foldsAt)).toEqual([
      [false, false],
      [false, true],
      [true, false],
    ]);
  });

  it.each([
    { content: 900, offset: 300, isFolded: true, why: 'there is still much to scroll' },
    { content: 624, offset: 300, isFolded: false, why: 'all of the shorter content is in sight' },
    { content: 900, offset: 24, isFolded: false, why: 'the shorter content has moved back to its beginning' },
  ])('is folded: $isFolded when rows go and $why', ({ content, offset, isFolded }) => {
    const position = createScrollPosition();
    // Content up to 600 + 24 = 624 counts as fitting, which makes 624 the edge case.
    position.measureBody(600);
    position.rest(300);
    position.move(offset);
    position.measureContent(content);
    expect(position.restsScrolled()).toBe(isFolded);
  });
});
