import { act } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';

/** Lets the software keyboard come up in a test; a height of 0 lets it go. */
export function showKeyboard(height: number): void {
  const event = height > 0 ? 'keyboardDidShow' : 'keyboardDidHide';
  act(() => void DeviceEventEmitter.emit(event, { endCoordinates: { height } }));
}
