import type { ComponentProps } from 'react';
import { customText } from 'react-native-paper';

import { withGoodBreaks } from '@/format/lineBreaks';
import type { TextVariant } from '@/theme/typeScale';

const VariantText = customText<TextVariant>();

/** All text of the app, in a variant of the type scale. */
export function Text({ children, ...text }: ComponentProps<typeof VariantText>) {
  return (
    <VariantText {...text}>{typeof children === 'string' ? withGoodBreaks(children) : children}</VariantText>
  );
}
