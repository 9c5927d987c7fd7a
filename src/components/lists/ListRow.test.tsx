/*
 * Renders a row under the light Paper theme and looks it up by role, name and state, so each test
 * checks what the row tells a screen reader together with how it answers a press.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { ListRow } from './ListRow';

const show = (row: React.ReactElement) => render(<PaperProvider theme={lightTheme}>{row}</PaperProvider>);

it('is a tick box when it can be ticked', () => {
  const tick = jest.fn();
  show(<ListRow title="Paracetamol" checked={false} onPress={tick} />);
  const row = screen.getByRole('checkbox', { name: 'Paracetamol', checked: false });
  fireEvent.press(row);
  expect(tick).toHaveBeenCalledTimes(1);
});

it('takes no press while it is disabled, and says so', () => {
  const open = jest.fn();
  show(<ListRow title="Paracetamol" description="Withdrawn" onPress={open} disabled />);
  // The name is a pattern because the description is text inside the same button.
  fireEvent.press(screen.getByRole('button', { name: /Paracetamol/, disabled: true }));
  expect(open).not.toHaveBeenCalled();
});
