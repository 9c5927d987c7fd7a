import type { NativeStackScreenProps } from '@react-navigation/native-stack';
import type { ComponentType } from 'react';

/**
 * Every route with its parameters. A feature declares its own beside its screens, in `routes.ts`:
 *
 *     declare global {
 *       namespace ReactNavigation {
 *         interface RootParamList { SupplierAccount: { supplierId: string } }
 *       }
 *     }
 */
export type Routes = { [Name in keyof ReactNavigation.RootParamList]: ReactNavigation.RootParamList[Name] };
export type RouteName = keyof Routes & string;

/** The properties that the navigator gives the screen of a route. */
export type ScreenProps<Name extends RouteName> = NativeStackScreenProps<Routes, Name>;

/** The part of a screen's navigation that a record's page needs, as a screen of its own or beside a list. */
export type RecordNavigation = Pick<
  ScreenProps<RouteName>['navigation'],
  'navigate' | 'setOptions' | 'isFocused'
>;

/** One stack screen. Written as a getter, `component` is loaded only when the screen first opens. */
export interface ScreenRoute {
  name: RouteName;
  /** English title, used when the catalogs hold none for the route. */
  title: string;
  // Each screen takes the props of its own route.
  readonly component: ComponentType<never>;
}
