import { useEffect, useRef, useState } from 'react';

import { timeNow } from './clock';

const MINUTE = 60_000;

/** The time, read anew at an interval (ms), for texts that must stay true while a screen is open. */
export function useNow(interval = MINUTE): Date {
  const [now, setNow] = useState(() => new Date(timeNow()));
  const lastInterval = useRef(interval);

  useEffect(() => {
    if (!(interval > 0)) return;
    const read = () => setNow(new Date(timeNow()));
    if (lastInterval.current !== interval) read();
    lastInterval.current = interval;
    const clock = setInterval(read, interval);
    return () => clearInterval(clock);
  }, [interval]);

  return now;
}
