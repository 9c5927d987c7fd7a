import { initialWindowMetrics } from 'react-native-safe-area-context';

/** The window's size and insets, as known before anything is drawn. */
export const startMetrics = () => initialWindowMetrics;
