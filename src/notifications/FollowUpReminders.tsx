import { useEffect, useRef } from 'react';
import { Linking } from 'react-native';

import { openScreen } from '@/navigation/openScreen';
import { askToNotify, nativeNotifier } from '@/platform/notifier';
import { useAuth } from '@/session/useAuth';

import { FOLLOW_UP_URL, HOME_URL, setLiveApi } from './followUpTask';

/**
 * Lets the device look for due follow-ups while somebody who may see customers is signed in. Draws nothing.
 */
export function FollowUpReminders() {
  const { status, can, api } = useAuth();
  const isOn = status === 'signedIn' && can('customers.view');
  // The link that opened the app stays readable for as long as it is open, but leads somewhere once.
  const isStartLinkRead = useRef(false);

  useEffect(() => {
    const notifier = nativeNotifier();
    if (!notifier) return;
    if (!isOn) {
      if (status === 'signedOut') {
        setLiveApi(null);
        notifier.cancel();
      }
      return;
    }
    setLiveApi(api);
    let isWanted = true;
    void askToNotify().then(() => {
      if (isWanted) notifier.schedule();
    });
    return () => {
      isWanted = false;
    };
  }, [isOn, status, api]);

  useEffect(() => {
    if (!isOn || !nativeNotifier()) return;
    if (!isStartLinkRead.current) {
      isStartLinkRead.current = true;
      Linking.getInitialURL().then(openLink, () => undefined);
    }
    const links = Linking.addEventListener('url', ({ url }) => openLink(url));
    return () => links.remove();
  }, [isOn]);

  return null;
}

function openLink(link: string | null): void {
  if (link === FOLLOW_UP_URL) openScreen('Refills');
  // Whatever stands above the section tabs is left.
  if (link === HOME_URL) openScreen('Sections', { screen: 'Home' }, { pop: true });
}
