import { NavigationRouteContext, type EventArg, type NavigationAction } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useRef, useState, type ReactElement, type RefObject } from 'react';

import { savesInDoubt } from '@/data/useSavedOnce';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';
import { askBeforeClosing } from '@/platform/browserPage';

import { AppDialog } from '../overlays/AppDialog';

type LeaveEvent = EventArg<'beforeRemove', true, { action: NavigationAction }>;

/** The part of a screen's `navigation` that the leave guard needs. */
export interface GuardedNavigation {
  addListener?: (type: 'beforeRemove', onLeave: (event: LeaveEvent) => void) => () => void;
  dispatch: (action: NavigationAction) => void;
}

interface LeaveGuardOptions {
  /** Asked in place of the usual text. */
  message?: string;
  enabled?: boolean;
  /** The screen's own flag: while it is true, the screen may be left. */
  allowLeaveRef?: RefObject<boolean>;
}

interface LeaveGuardValue {
  /** Call it once the form is saved, before leaving the screen. */
  allowLeave: () => void;
  /** The question whether to leave. Draw it in the screen. */
  leaveDialog: ReactElement;
}

/** Asks before a screen with unsaved input is left, however that happens. */
export function useLeaveGuard(
  navigation: GuardedNavigation | null | undefined,
  dirty: boolean,
  { message, enabled = true, allowLeaveRef }: LeaveGuardOptions = {},
): LeaveGuardValue {
  const t = useT();
  const ownFlag = useRef(false);
  const mayLeave = allowLeaveRef ?? ownFlag;
  const [heldAction, setHeldAction] = useState<NavigationAction | null>(null);
  const ownScreen = use(NavigationRouteContext)?.key;
  const mayBeSaved = useStore(savesInDoubt, (saves) => saves.some(({ screen }) => screen === ownScreen));

  const hold = useEffectEvent((event: LeaveEvent) => {
    if (mayLeave.current || !dirty) return;
    event.preventDefault();
    setHeldAction(event.data.action);
  });

  useEffect(() => {
    if (enabled) return navigation?.addListener?.('beforeRemove', (event) => hold(event));
  }, [navigation, enabled]);

  const isUnsaved = enabled && dirty;
  useEffect(() => {
    if (isUnsaved) return askBeforeClosing();
  }, [isUnsaved]);

  const allowLeave = () => {
    mayLeave.current = true;
  };

  function discard() {
    allowLeave();
    setHeldAction(null);
    if (heldAction) navigation?.dispatch(heldAction);
  }

  const question = mayBeSaved
    ? {
        title: t('common.form.leaveTitle'),
        message: t('common.form.leaveMaybeSaved'),
        confirmLabel: t('common.form.leave'),
        cancelLabel: t('common.form.stay'),
      }
    : {
        title: t('common.form.discardTitle'),
        message: message ?? t('common.form.unsaved'),
        confirmLabel: t('common.actions.discard'),
        cancelLabel: t('common.actions.keepEditing'),
      };
  const leaveDialog = (
    <AppDialog
      {...question}
      destructive={!mayBeSaved}
      visible={heldAction !== null}
      onConfirm={discard}
      onDismiss={() => setHeldAction(null)}
    />
  );
  return { allowLeave, leaveDialog };
}

interface LeaveGuardProps extends LeaveGuardOptions {
  navigation: GuardedNavigation | null | undefined;
  dirty: boolean;
}

/** Asks before a screen with unsaved input is left. For screens that need nothing else of `useLeaveGuard`. */
export function LeaveGuard({ navigation, dirty, ...options }: LeaveGuardProps) {
  return useLeaveGuard(navigation, dirty, options).leaveDialog;
}
