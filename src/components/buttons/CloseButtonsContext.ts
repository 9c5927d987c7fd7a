import { createContext } from 'react';

/** True where buttons share the width of a phone: their labels stand closer to their edges. */
export const CloseButtonsContext = createContext(false);
