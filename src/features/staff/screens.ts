export { RoleFormScreen } from './roles/RoleForm';
export { RolesScreen } from './roles/RolesScreen';
export { UserDetailScreen } from './UserDetail';
export { UsersScreen } from './UsersScreen';
export { UserFormScreen } from './UserFormScreen';
