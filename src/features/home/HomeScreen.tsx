import { EmptySection } from '@/features/home/EmptySection';

export function HomeScreen() {
  return <EmptySection section="Home" />;
}
