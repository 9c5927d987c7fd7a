import { Platform } from 'react-native';

/** The maker and the model of the device; a field that the system doesn't tell is missing. */
export const device = {
  brand: (Platform.constants as { Brand?: string }).Brand,
  model: (Platform.constants as { Model?: string }).Model,
};
