import { StyleSheet } from 'react-native';

import { spacing } from '@/theme/tokens';

import { Notice, type NoticeProps } from './Notice';

interface InfoNoteProps extends NoticeProps {
  /** The message. */
  children: string;
  compact?: boolean;
  textTestID?: string;
}

/** A hint, a warning or a confirmation among the content that it is about. */
export function InfoNote({ children, compact = false, textTestID, ...notice }: InfoNoteProps) {
  return (
    <Notice
      hasBar
      message={children}
      messageTestID={textTestID}
      style={compact ? styles.compact : styles.roomy}
      {...notice}
    />
  );
}

const styles = StyleSheet.create({
  compact: { paddingRight: spacing.md },
  roomy: { paddingVertical: spacing.lg, paddingLeft: spacing.lg + spacing.xs },
});
