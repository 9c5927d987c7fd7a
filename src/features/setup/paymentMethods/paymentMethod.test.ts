/*
 * Moves one method in short sorted lists and checks which methods come back, in which order and
 * with which sort numbers.
 */
import { movedMethods, type PaymentMethod } from './paymentMethod';

/**
 * The name doubles as the id, so a case can name the method to move.
 */
const method = ([name, sortOrder]: [string, number]): PaymentMethod => ({
  id: name,
  version: 1,
  name,
  kind: 'Other',
  requiresReference: false,
  sortOrder,
  isActive: true,
});

type Places = [name: string, sortOrder: number][];

// Each case gives its title, the method, the direction, the list before and the changes. Moving B
// past C in the third gives C 0, B 0, A 1; B must follow C and takes 1, which pushes A to 2.
it.each<[string, string, -1 | 1, Places, Places]>([
  [
    'two change places',
    'UPI',
    -1,
    [
      ['Cash', 10],
      ['UPI', 20],
      ['Card', 30],
    ],
    [
      ['UPI', 10],
      ['Cash', 20],
    ],
  ],
  [
    'a method passes only its neighbour when all have the same number',
    'Loyalty points',
    -1,
    [
      ['Bank transfer', 50],
      ['Loyalty points', 50],
      ['Wallet', 50],
    ],
    [
      ['Bank transfer', 51],
      ['Wallet', 52],
    ],
  ],
  [
    'whoever comes later is moved on where there is no gap',
    'B',
    1,
    [
      ['B', 0],
      ['C', 0],
      ['A', 1],
    ],
    [
      ['B', 1],
      ['A', 2],
    ],
  ],
  [
    'all are numbered anew when there is no room at the end',
    'B',
    -1,
    [
      ['A', 999],
      ['B', 999],
    ],
    [
      ['B', 0],
      ['A', 1],
    ],
  ],
  [
    'the first one stays',
    'A',
    -1,
    [
      ['A', 1],
      ['B', 2],
    ],
    [],
  ],
])('%s', (_, moved, direction, before, changed) => {
  const result = movedMethods(before.map(method), moved, direction);
  expect(result.map(({ name, sortOrder }) => [name, sortOrder])).toEqual(changed);
});
