import { useState } from 'react';

/**
 * What the rows on screen were chosen by: while those of another choice load, still the one before. So no list says
 * "nothing here" about rows that are on their way.
 */
export function useShownChoice<Choice>(switching: boolean, chosen: Choice): Choice {
  const [shown, setShown] = useState(chosen);
  if (!switching && shown !== chosen) setShown(() => chosen);
  return shown;
}
