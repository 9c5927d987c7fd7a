/*
 * Lists the account rows of the More screen in one group. Changing the password is left to the
 * caller through onChangePassword, while privacy and account deletion open web pages outside the
 * app. The last row has neither an onPress nor a chevron, because it just states the app's
 * version.
 */
import { Linking } from 'react-native';

import { ACCOUNT_DELETION_URL, APP_VERSION, PRIVACY_POLICY_URL } from '@/api/config';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { useT } from '@/i18n/useLanguage';

/** The user's own account: password, privacy, deletion, and the app's version. */
export function AccountLinks({ onChangePassword }: { onChangePassword: () => void }) {
  const t = useT();
  // Takes the address first and returns the press handler, so a row can write openPage(url) in its
  // JSX without opening anything during render. Linking.openURL rejects when the system can't open
  // the address; the catch keeps that from becoming an unhandled rejection, and the user stays
  // where they are.
  const openPage = (url: string) => () => void Linking.openURL(url).catch(() => undefined);
  return (
    <ListGroup title={t('navigation.more.account')}>
      <ListRow
        title={t('navigation.more.changePassword')}
        description={t('navigation.more.changePasswordDescription')}
        leading={{ icon: 'form-textbox-password' }}
        chevron
        onPress={onChangePassword}
        testID="change-password-item"
      />
      <ListRow
        title={t('navigation.more.privacy')}
        description={t('navigation.more.privacyDescription')}
        leading={{ icon: 'shield-account-outline' }}
        chevron
        onPress={openPage(PRIVACY_POLICY_URL)}
        testID="privacy-item"
      />
      <ListRow
        title={t('navigation.more.deleteAccount')}
        description={t('navigation.more.deleteAccountDescription')}
        leading={{ icon: 'account-remove-outline' }}
        chevron
        onPress={openPage(ACCOUNT_DELETION_URL)}
        testID="delete-account-item"
      />
      <ListRow
        title={t('navigation.more.about')}
        description={t('navigation.more.aboutDescription', { version: APP_VERSION })}
        leading={{ icon: 'information-outline' }}
      />
    </ListGroup>
  );
}
