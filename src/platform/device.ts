import { Platform } from 'react-native';

/** The system's name and version; a field that it doesn't know is missing. */
export const device = {
  brand: (Platform.constants as { Brand?: string }).Brand,
  model: (Platform.constants as { Model?: string }).Model,
};
