import type { ViewStyle } from 'react-native';

/** Goes with a section that is hidden but kept; here its accessibility properties say it all. */
export const sectionOutOfReach: ViewStyle = {};
