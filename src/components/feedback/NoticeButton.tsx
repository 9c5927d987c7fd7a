import type { StyleProp, ViewStyle } from 'react-native';

import { AppButton } from '../buttons/AppButton';

export interface NoticeAction {
  label: string;
  onPress: () => void;
  testID?: string;
}

interface NoticeButtonProps {
  action: NoticeAction;
  color: string;
  style?: StyleProp<ViewStyle>;
}

/** What can be done about a notice, in the colour of its text. */
export function NoticeButton({ action, color, style }: NoticeButtonProps) {
  const { label, onPress, testID } = action;
  return (
    <AppButton
      variant="text"
      size="sm"
      title={label}
      textColor={color}
      onPress={onPress}
      testID={testID}
      style={style}
    />
  );
}
