/*
 * Checks, right after each render, which children of a stagger are still hidden because they fade
 * in and which are visible at once.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { BillingPath } from '@/components/motion/BillingPath';

import { Stagger } from './Stagger';

it('lets the blocks of an opening screen enter; those that join later are there at once', () => {
  const blocks = (names: string[]) => (
    <Stagger>
      {names.map((name) => (
        <Text key={name}>{name}</Text>
      ))}
    </Stagger>
  );
  const { rerender } = render(blocks(['Stock']));
  expect(screen.getByText('Stock')).not.toBeVisible();
  // By now the effect after the first render has ended the first drawing, so the added block
  // mounts with its entrance switched off.
  rerender(blocks(['Stock', 'Batches']));
  expect(screen.getByText('Batches')).toBeVisible();
});

it('keeps nobody waiting at the billing counter', () => {
  render(
    <BillingPath>
      <Stagger>
        <Text>Stock</Text>
      </Stagger>
    </BillingPath>,
  );
  expect(screen.getByText('Stock')).toBeVisible();
});
