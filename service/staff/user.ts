import { randomUUID } from 'node:crypto';

export interface User {
  id: string;
  organizationId: string;
  version: number;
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
  /** False once the person has left: the account can't be used, its past work stays. */
  isActive: boolean;
  lastLoginAt: string | null;
}

export interface PasswordHash {
  salt: string;
  key: string;
}

type NewUser = Pick<User, 'organizationId' | 'username' | 'displayName' | 'password' | 'roles'>;

export function newUser(given: NewUser & Partial<User>): User {
  return {
    id: randomUUID(),
    version: 1,
    email: null,
    mustChangePassword: false,
    failedSignIns: 0,
    lockedUntil: 0,
    isActive: true,
    lastLoginAt: null,
    ...given,
  };
}
