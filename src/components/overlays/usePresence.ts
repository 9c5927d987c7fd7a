import { useEffect, useState } from 'react';

/** By then every dialog and sheet has faded out. */
const LEAVING_MS = 300;

/** Whether something is shown or still on its way out. */
export function usePresence(visible: boolean): boolean {
  const [isPresent, setIsPresent] = useState(visible);
  if (visible && !isPresent) setIsPresent(true);

  useEffect(() => {
    if (visible || !isPresent) return;
    const timer = setTimeout(() => setIsPresent(false), LEAVING_MS);
    return () => clearTimeout(timer);
  }, [visible, isPresent]);

  return isPresent;
}
