export { RoleFormScreen } from './roles/RoleEditor';
export { RolesScreen } from './roles/RolesScreen';
export { UserDetailScreen } from './UserDetail';
export { UsersScreen } from './UsersScreen';
export { UserFormScreen } from './UserFormScreen';
