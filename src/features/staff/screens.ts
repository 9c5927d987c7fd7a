export { RoleFormScreen } from './roles/RoleFormScreen';
export { RolesScreen } from './roles/RolesScreen';
export { UserDetailScreen } from './UserDetail';
export { UsersScreen } from './UsersScreen';
export { UserFormScreen } from './UserFormScreen';
