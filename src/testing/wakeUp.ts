import { act } from '@testing-library/react-native';
import { AppState } from 'react-native';

/** The user comes back to the app. */
export function wakeUp(): Promise<void> {
  const listeners = jest.mocked(AppState.addEventListener).mock.calls;
  return act(async () => listeners.forEach(([, onChange]) => onChange('active')));
}
