import { customText } from 'react-native-paper';

import type { TextVariant } from '@/theme/typeScale';

/** All text of the app, in a variant of the type scale. */
export const Text = customText<TextVariant>();
