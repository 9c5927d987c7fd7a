// The library loads its font through this module, but only if it is there first.
import 'expo-font';

export { MaterialDesignIcons as LibraryIcon } from '@react-native-vector-icons/material-design-icons';
