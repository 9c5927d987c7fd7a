/*
 * Shows an empty "Products" section and loads nothing itself.
 */
import { EmptySection } from '@/features/home/EmptySection';

export function CatalogScreen() {
  return <EmptySection section="Products" />;
}
