export { RoleFormScreen } from './roles/editor/RoleEditor';
export { RolesScreen } from './roles/list/RolesScreen';
export { UserDetailScreen } from './detail/UserDetail';
export { UsersScreen } from './list/UsersScreen';
export { UserFormScreen } from './UserFormScreen';
