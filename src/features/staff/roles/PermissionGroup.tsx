/*
 * Shows one area of permissions as a card with a count, a progress bar and a switch for each
 * permission. It holds no state: the switches are drawn from the held codes, and each change goes
 * to the parent through onSwitch, which takes a list so that one callback serves both a single
 * switch and the whole area.
 */
import { ProgressBar } from '@/charts/ProgressBar';
import { AppCard } from '@/components/cards/AppCard';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useT } from '@/i18n/useLanguage';

import { AREA_ICONS, type PermissionArea } from './role';
import { permissionLabel } from './roleTexts';

interface PermissionGroupProps {
  area: PermissionArea;
  /** The codes that are on. */
  held: readonly string[];
  readOnly: boolean;
  showCodes: boolean;
  /** Codes that can't be switched off. */
  fixed: readonly string[];
  /**
   * Receives the codes to change and the state that they should all get.
   */
  onSwitch: (codes: readonly string[], isOn: boolean) => void;
}

/** What a role may do in one area of the shop, with a switch for each permission. */
export function PermissionGroup({ area, held, readOnly, showCodes, fixed, onSwitch }: PermissionGroupProps) {
  const t = useT();
  const codes = area.permissions.map(({ code }) => code);
  // Counts only this area's codes, since held may also contain those of other areas. With 3 of 4
  // codes on, the subtitle gets 3 and 4, the bar stands at 0.75 and the button offers to turn all
  // on.
  const on = codes.filter((code) => held.includes(code)).length;
  const all = codes.length;
  const group = t(`users.roleForm.areas.${area.name}`);
  const isAllOn = on === all;

  return (
    <AppCard>
      <SectionHeader
        title={group}
        subtitle={t('users.roleForm.onOf', { on, all })}
        icon={AREA_ICONS[area.name]}
        action={
          readOnly
            ? undefined
            : {
                label: t(isAllOn ? 'users.roleForm.turnAllOff' : 'users.roleForm.turnAllOn'),
                accessibilityLabel: t(
                  isAllOn ? 'users.roleForm.turnAllOffFor' : 'users.roleForm.turnAllOnFor',
                  { group },
                ),
                // Passes every code of the area, including those already in the wanted state and
                // the fixed ones, so the receiver has to expect both.
                onPress: () => onSwitch(codes, !isAllOn),
                testID: `perms-${area.name}`,
              }
        }
      />
      <ProgressBar
        value={on / all}
        height={4}
        animate={false}
        accessibilityLabel={t('users.roleForm.groupSpoken', { group, on, all })}
      />
      {area.permissions.map((permission) => {
        const { code } = permission;
        // A fixed code is locked only while it is on. If it is off it can still be switched on,
        // and is locked from then on.
        const isOn = held.includes(code);
        return (
          <SwitchRow
            key={code}
            label={permissionLabel(permission)}
            description={showCodes ? code : undefined}
            value={isOn}
            disabled={readOnly || (isOn && fixed.includes(code))}
            onValueChange={(next) => onSwitch([code], next)}
            testID={`perm-${code}`}
          />
        );
      })}
    </AppCard>
  );
}
