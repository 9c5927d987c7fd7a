import { SampleLabel } from '../SampleLabel';

interface TokenLabelProps {
  name: string;
  /** A size in dp, or words. */
  value: number | string;
}

export function TokenLabel({ name, value }: TokenLabelProps) {
  return <SampleLabel>{`${name} · ${typeof value === 'number' ? `${value} dp` : value}`}</SampleLabel>;
}
