import type { TextStyle } from 'react-native';

/** Lets a line of typed text fill the box around it. */
export const typedLine: TextStyle = { flex: 1 };
