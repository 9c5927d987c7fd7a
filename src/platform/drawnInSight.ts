import type { ViewStyle } from 'react-native';

/** For each of many high blocks that stand one below the other; Android draws only what is in sight by itself. */
export const drawnInSight: ViewStyle = {};
