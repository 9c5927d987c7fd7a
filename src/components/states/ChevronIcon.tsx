import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { List } from 'react-native-paper';

import type { ToneName } from '@/theme/tones';

import { IconBadge } from '../display/IconBadge';

/** Marks a list item that opens something. */
export const ChevronIcon = listIcon('chevron-right');

type SlotProps = Omit<ComponentProps<typeof List.Icon>, 'icon'>;

/** Draws the icon of a list item's left or right slot, on a coloured tile when it has a tone. */
function listIcon(icon: string, tone?: ToneName) {
  return function ListIcon(slot: SlotProps) {
    if (!tone) return <List.Icon {...slot} icon={icon} />;
    return (
      <View style={slot.style}>
        <IconBadge icon={icon} tone={tone} />
      </View>
    );
  };
}
