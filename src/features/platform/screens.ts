export { PlatformOrganizationsScreen } from './pharmacies/PlatformOrganizationsScreen';
export { PlatformHomeScreen } from './PlatformHomeScreen';
