import { act } from '@testing-library/react-native';
import { AppState } from 'react-native';

/** Lets the user come back to the app in a test. */
export function wakeUp(): Promise<void> {
  const listeners = jest.mocked(AppState.addEventListener).mock.calls;
  return act(async () => listeners.forEach(([, onChange]) => onChange('active')));
}
