import type { ComponentType } from 'react';
import { AppRegistry } from 'react-native';

import { notePlaces } from './accessibility.web';
import { element } from './browser/element';
import { measureWhatShows } from './browser/measureWhatShows';
import { TYPEFACES } from './browser/typefaces';
import { takeScannedKeys } from './scansInFields.web';
import { takeStrayPresses } from './strayPresses.web';

/**
 * Cards and lists cut off what reaches beyond them, so the focus ring is drawn inside its control. Titles, where
 * only a screen reader is sent, have none.
 */
const FOCUS_RING = ':focus-visible { outline-offset: -2px } [tabindex="-1"]:focus { outline: none }';

/** What is too long for a field ends in "…", as on Android. */
const FIELD_TEXT = 'input { text-overflow: ellipsis }';

/** Draws the root component into the page; nobody wakes a closed page for background tasks. */
export function startApp(name: string, getRoot: () => ComponentType): void {
  document.head.append(element('style', {}, TYPEFACES, FOCUS_RING, FIELD_TEXT));
  measureWhatShows();
  notePlaces();
  takeScannedKeys();
  takeStrayPresses();
  AppRegistry.registerComponent(name, getRoot);
  AppRegistry.runApplication(name, { rootTag: document.getElementById('root') });
}
