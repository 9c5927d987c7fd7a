/*
 * Plays the caller's part for a DisclosureButton: a small component holds the open state and gives
 * it to both the button and the Collapsible, and the test presses once to see both follow.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { DisclosureButton } from './DisclosureButton';
import { Collapsible } from '../motion/Collapsible';

function InactiveSuppliers() {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <DisclosureButton title="Inactive" expanded={isOpen} onPress={() => setIsOpen(!isOpen)} />
      <Collapsible expanded={isOpen}>
        <Text>Old Mills</Text>
      </Collapsible>
    </>
  );
}

it('opens and closes its block, and says which', () => {
  render(
    <PaperProvider theme={lightTheme}>
      <InactiveSuppliers />
    </PaperProvider>,
  );
  const button = screen.getByRole('button', { name: 'Inactive', expanded: false });
  // Hidden elements are left out, so this holds whether the closed block is unmounted or merely
  // hidden.
  expect(screen.queryByText('Old Mills', { includeHiddenElements: false })).toBeNull();

  fireEvent.press(button);
  // Looked up afresh by its expanded state, which must have changed along with the block.
  expect(screen.getByRole('button', { name: 'Inactive', expanded: true })).toBeOnTheScreen();
  expect(screen.getByText('Old Mills', { includeHiddenElements: false })).toBeOnTheScreen();
});
