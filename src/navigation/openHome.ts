import { openScreen } from './openScreen';

/** Leaves whatever stands above the section tabs and selects the first one. */
export function openHome(): void {
  openScreen('Sections', { screen: 'Home' }, { pop: true });
}
