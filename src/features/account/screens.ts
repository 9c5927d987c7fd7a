export { RoleFormScreen } from './roles/editor/RoleEditor';
export { RolesScreen } from './roles/list/RolesScreen';
export { UserDetailScreen } from './staff/detail/UserDetail';
export { UsersScreen } from './staff/list/UsersScreen';
export { UserFormScreen } from './staff/newUser/UserFormScreen';
