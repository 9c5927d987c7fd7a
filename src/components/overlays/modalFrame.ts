import type { ViewStyle } from 'react-native';
import type { EdgeInsets } from 'react-native-safe-area-context';

import { layout, radius, spacing } from '@/theme/tokens';

/** A dialog stands in the middle of the window, a sheet on its bottom edge. */
export type Presentation = 'dialog' | 'sheet';

interface Holding {
  isPhone: boolean;
  /** There is much to read or to fill in. */
  isLong: boolean;
  isPicker: boolean;
}

/**
 * Whether a dialog comes up from the bottom edge: on a phone, when it holds much or a list to pick from. A
 * mere question stands in the middle.
 */
export function comesAsSheet({ isPhone, isLong, isPicker }: Holding): boolean {
  return isPhone && (isLong || isPicker);
}

export interface SheetSize {
  /** Takes its whole height from the start, so that it doesn't shrink with its content. */
  fill?: boolean;
  /** The largest share of the window's height. */
  maxHeightRatio?: number;
}

export interface Room {
  width: number;
  height: number;
  insets: Readonly<EdgeInsets>;
  /** Side margin of the window. */
  gutter: number;
  keyboardHeight: number;
}

interface ModalFrame {
  /** Where the window has room for it. */
  place?: ViewStyle;
  surface: ViewStyle;
}

const DIALOG_MARGIN = 44;
/** As in a phone that lies on its side. */
const LOW = 480;
const SHEET_MAX_WIDTH = 640;

/** Places a dialog or sheet in what the keyboard leaves of the window. */
export function modalFrame(presentation: Presentation, room: Room, size: SheetSize = {}): ModalFrame {
  return presentation === 'sheet' ? sheetFrame(room, size) : dialogFrame(room);
}

function dialogFrame({ width, height, insets, gutter, keyboardHeight }: Room): ModalFrame {
  const margin = keyboardHeight > 0 || height < LOW ? spacing.lg : DIALOG_MARGIN;
  const free = height - insets.top - insets.bottom - keyboardHeight;
  return {
    surface: {
      alignSelf: 'center',
      width: Math.min(layout.dialogMaxWidth, width - insets.left - insets.right - 2 * gutter),
      maxHeight: Math.max(0, free - 2 * margin),
      marginTop: margin,
      marginBottom: margin + keyboardHeight,
      borderRadius: radius.sheet,
    },
  };
}

function sheetFrame(
  { width, height, insets, keyboardHeight }: Room,
  { fill = false, maxHeightRatio = 0.9 }: SheetSize,
): ModalFrame {
  const maxHeight = Math.max(0, Math.min(height * maxHeightRatio, height - insets.top));
  return {
    place: { justifyContent: 'flex-end', top: 0, bottom: 0 },
    surface: {
      alignSelf: 'center',
      width: Math.min(width - insets.left - insets.right, SHEET_MAX_WIDTH),
      maxHeight,
      height: fill ? maxHeight : undefined,
      paddingBottom: insets.bottom + keyboardHeight,
      borderTopLeftRadius: radius.sheet,
      borderTopRightRadius: radius.sheet,
    },
  };
}
