import type { ReactNode } from 'react';

import { useAuth } from '@/session/useAuth';

interface PermissionGuardProps {
  /** Such as "sales.view". */
  permission: string;
  fallback?: ReactNode;
  children: ReactNode;
}

/** Shows its content to those who may see it in the selected branch. */
export function PermissionGuard({ permission, fallback = null, children }: PermissionGuardProps) {
  const { can } = useAuth();
  return can(permission) ? children : fallback;
}
