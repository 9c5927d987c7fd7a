export { ForecastsScreen } from './forecasts/ForecastsScreen';
export { ProductForecastScreen } from './forecasts/ProductForecastScreen';
