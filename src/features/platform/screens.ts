export { PharmaciesScreen } from './pharmacies/PharmaciesScreen';
export { PlatformHomeScreen } from './PlatformHomeScreen';
export { LegalHoldsScreen } from './retention/LegalHoldsScreen';
export { RetentionScreen } from './retention/RetentionScreen';
export { RetentionInfoScreen } from './retention/RetentionInfoScreen';
export { RetentionRunScreen } from './retention/RetentionRunScreen';
