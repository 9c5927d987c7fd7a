import { act } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';

/** The software keyboard comes up, or goes with a height of 0. */
export function showKeyboard(height: number): void {
  const event = height > 0 ? 'keyboardDidShow' : 'keyboardDidHide';
  act(() => void DeviceEventEmitter.emit(event, { endCoordinates: { height } }));
}
