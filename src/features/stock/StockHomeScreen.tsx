/*
 * Fills the stock home screen with the shared empty section.
 */
import { EmptySection } from '@/features/home/EmptySection';

export function StockHomeScreen() {
  return <EmptySection section="Stock" />;
}
