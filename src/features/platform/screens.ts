export { PlatformOrganizationsScreen } from './pharmacies/PlatformOrganizationsScreen';
export { PlatformHomeScreen } from './PlatformHomeScreen';
export { PlatformRetentionHoldsScreen } from './retention/PlatformRetentionHoldsScreen';
export { PlatformRetentionScreen } from './retention/PlatformRetentionScreen';
export { RetentionInfoScreen } from './retention/RetentionInfoScreen';
export { PlatformRetentionRunScreen } from './retention/PlatformRetentionRunScreen';
