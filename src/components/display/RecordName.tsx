import { Text } from './Text';
import { usePane } from '../layout/useResponsive';

/** Whose page this is: quietly under a bar that says it already, loud beside a list, under the list's own title. */
export function RecordName({ children }: { children: string }) {
  return (
    <Text role="heading" variant={usePane() === 'detail' ? 'titleLarge' : 'titleMedium'}>
      {children}
    </Text>
  );
}
