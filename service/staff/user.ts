export interface User {
  id: string;
  organizationId: string;
  /** Lower case, unique among all pharmacies. */
  username: string;
  displayName: string;
  email: string | null;
  password: PasswordHash;
  mustChangePassword: boolean;
  /** Without a branch the role holds in all of them. */
  roles: { roleId: string; branchId: string | null }[];
  failedSignIns: number;
  lockedUntil: number;
}

export interface PasswordHash {
  salt: string;
  key: string;
}
