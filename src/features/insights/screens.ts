export { CustomerInsightsScreen } from './customers/CustomerInsightsScreen';
export { CustomerSegmentScreen } from './customers/CustomerSegmentScreen';
export { ForecastsScreen } from './forecasts/ForecastsScreen';
export { ProductForecastScreen } from './forecasts/ProductForecastScreen';
export { NarrativeCard } from './narrative/NarrativeCard';
export { ReorderScreen } from './reorder/ReorderScreen';
export { ReorderSupplierScreen } from './reorder/ReorderSupplierDetail';
