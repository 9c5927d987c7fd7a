import type { ViewStyle } from 'react-native';

/** Goes with content that is hidden but kept; here its accessibility properties say it all. */
export const outOfReach: ViewStyle = {};
export const sectionOutOfReach: ViewStyle = {};
