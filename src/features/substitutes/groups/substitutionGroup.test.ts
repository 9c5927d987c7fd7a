/*
 * Checks the rules for substitution groups as plain functions, with no server and no rendered
 * screen. The cases cover when saving calls for a new approval, which label a group's chip gets,
 * and how warning codes become text.
 */
import { t } from '@/i18n/translate';

import {
  changeNeedsApproval,
  groupStatusChip,
  warningLines,
  type SubstitutionGroup,
} from './substitutionGroup';

/**
 * The cast hides the missing fields, so this group suits only code that reads isActive and the
 * product ids.
 */
const group = (isActive: boolean) =>
  ({ isActive, members: [{ productId: 'a' }, { productId: 'b' }] }) as SubstitutionGroup;

// Order is ignored, but ['a', 'c'] has the right length and still fails because c is not a member.
// Null stands for a group not yet saved.
test.each([
  ['the same members in another order', group(true), ['b', 'a'], true, false],
  ['another member', group(true), ['a', 'c'], true, true],
  ['one member less', group(true), ['a'], true, true],
  ['using it again', group(false), ['a', 'b'], true, true],
  ['leaving it out of use', group(false), ['a', 'b'], false, false],
  ['a new group', null, ['a', 'b'], true, false],
])('%s', (_case, before, productIds, isActive, needsApproval) => {
  expect(changeNeedsApproval(before, { productIds, isActive })).toBe(needsApproval);
});

test.each([
  [false, 'Approved', '2026-03-05T10:00:00Z', 'Inactive'],
  [true, 'Pending', null, 'Awaiting approval'],
  [true, 'Approved', '2026-03-05T10:00:00Z', 'Approved 05 Mar 2026'],
  [true, 'Approved', null, 'Approved'],
] as const)('a group with isActive %p that is %s at %p reads "%s"', (isActive, status, approvedAt, label) => {
  expect(groupStatusChip(t, { isActive, status, approvedAt }).label).toBe(label);
});

test('warnings that the app does not know are shown as the server names them', () => {
  expect(warningLines(t, ['InactiveMember', 'Recalled'])).toEqual([
    { key: 'InactiveMember', text: 'A member is deactivated, so it is never offered.', tone: 'neutral' },
    { key: 'Recalled', text: 'Recalled', tone: 'warning' },
  ]);
  expect(warningLines(t, null)).toEqual([]);
});
