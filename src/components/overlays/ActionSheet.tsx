import { useT } from '@/i18n/useLanguage';
import type { ToneName } from '@/theme/tones';

import { AppDialog } from './AppDialog';
import type { DialogControl } from './OpenModal';
import { CardList } from '../display/CardList';
import { ListRow } from '../lists/ListRow';

export interface SheetAction {
  key: string;
  label: string;
  description?: string;
  icon: string;
  tone?: ToneName;
  onPress: () => void;
  testID?: string;
}

interface ActionSheetProps extends DialogControl {
  /** The name of the record. */
  title: string;
  actions: readonly SheetAction[];
  testID?: string;
}

/** What can be done with a record. It closes first, so that an action may open a dialog of its own. */
export function ActionSheet({ title, actions, onDismiss, ...dialog }: ActionSheetProps) {
  const t = useT();
  return (
    <AppDialog picker title={title} cancelLabel={t('common.actions.close')} onDismiss={onDismiss} {...dialog}>
      <CardList divided={false}>
        {actions.map(({ key, label, description, icon, tone = 'green', onPress, testID }) => (
          <ListRow
            key={key}
            title={label}
            description={description}
            leading={{ icon, tone }}
            onPress={() => {
              onDismiss();
              onPress();
            }}
            testID={testID}
          />
        ))}
      </CardList>
    </AppDialog>
  );
}
