import { View } from 'react-native';

import { ListRow, type ListRowProps } from './ListRow';
import { FlashOverlay } from '../display/FlashOverlay';

interface FlashRowProps extends ListRowProps {
  /** Raised each time an action has added or changed this record; 0 for all others. */
  flash?: number;
}

/** A row that points at itself when its record has just been added or changed. */
export function FlashRow({ flash = 0, ...row }: FlashRowProps) {
  return (
    <View>
      <FlashOverlay flashKey={flash || null} onMount={flash !== 0} />
      <ListRow {...row} />
    </View>
  );
}
