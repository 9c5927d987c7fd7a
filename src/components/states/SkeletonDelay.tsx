import { useEffect, useState, type ReactNode } from 'react';

/** An answer that comes sooner is shown at once: a shape that flashes up makes a screen restless, and slow. */
const QUICK_MS = 100;

/** Shows the shape of what is coming to whoever has to wait for it. */
export function SkeletonDelay({ children }: { children: ReactNode }) {
  const [isWaiting, setIsWaiting] = useState(false);
  useEffect(() => {
    const wait = setTimeout(() => setIsWaiting(true), QUICK_MS);
    return () => clearTimeout(wait);
  }, []);
  return isWaiting && children;
}
