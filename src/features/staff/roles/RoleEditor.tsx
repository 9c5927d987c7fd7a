import { useState } from 'react';

import type { GuardedNavigation } from '@/components/fields/useLeaveGuard';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { fetchPermissions, fetchRoles, type Role } from './role';
import { RoleForm } from './RoleForm';

interface RoleEditorProps {
  /** Without one it is a new role. */
  id?: string;
  navigation: RecordNavigation & GuardedNavigation;
  /** It stands beside the list, under the list's title. */
  embedded?: boolean;
  onSaved: (role: Role) => void;
}

export function RoleFormScreen({ navigation, route }: ScreenProps<'RoleForm'>) {
  return (
    <RoleEditor
      id={route.params?.id}
      navigation={navigation}
      onSaved={() => leaveForm({ navigation, route })}
    />
  );
}

/** One role: what it is called, what it may do, and how much discount it may give. */
export function RoleEditor({ id, navigation, embedded = false, onSaved }: RoleEditorProps) {
  const t = useT();
  const { api } = useAuth();
  // A new role has an id as soon as the server has it, also when its discount limit was refused.
  const [storedId, setStoredId] = useState(id);
  const page = useScreenData(async () => {
    const [roles, permissions] = await Promise.all([fetchRoles(api), fetchPermissions(api)]);
    return { role: roles.find((role) => role.id === storedId) ?? null, permissions };
  }, [id]);
  const role = page.data?.role;
  const title = page.data && (role ? localizeWord('roleName', role.name) : t('users.roleForm.newRole'));
  useHeaderTitle(navigation, title, !embedded);

  if (!page.data) {
    return (
      <DataScreen testID="role-form" query={page} skeleton="form" maxWidth={embedded ? 'content' : 'form'} />
    );
  }
  return (
    <RoleForm
      query={page}
      role={page.data.role}
      catalogue={page.data.permissions}
      navigation={embedded ? null : navigation}
      onStored={(role) => {
        setStoredId(role.id);
        page.setData((shown) => shown && { ...shown, role });
      }}
      onSaved={onSaved}
    />
  );
}
