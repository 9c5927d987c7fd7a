/*
 * Declares the staff screens twice over: as types, so that `navigate` checks names and params, and
 * as a table with titles and components. A new screen needs an entry in both.
 */
import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Users: undefined;
      UserForm: undefined;
      UserDetail: { id: string };
      Roles: undefined;
      /** Without an id it is a new role. */
      RoleForm: { id: string } | undefined;
    }
  }
}

/**
 * The import sits inside a function, so listing the routes doesn't load the screens by itself.
 */
const screen = laterScreens(() => import('./screens'));

export const USER_SCREENS: readonly ScreenRoute[] = [
  { name: 'Users', title: 'Users', component: screen('UsersScreen') },
  { name: 'UserForm', title: 'Add user', component: screen('UserFormScreen') },
  { name: 'UserDetail', title: 'User', component: screen('UserDetailScreen') },
  { name: 'Roles', title: 'Roles and discount limits', component: screen('RolesScreen') },
  { name: 'RoleForm', title: 'Role', component: screen('RoleFormScreen') },
];
