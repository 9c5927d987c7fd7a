import { useEffect, useState } from 'react';

interface FirstDrawing {
  /** Read it while drawing; a later change of it draws nothing again. */
  readonly isUnderWay: boolean;
}

/**
 * Tells the elements that are drawn together when their content first appears from those that join later.
 * Once the first drawing is on screen, it is over for good.
 */
export function useFirstDrawing(isReady = true): FirstDrawing {
  const [drawing] = useState(createDrawing);
  // The elements are drawn in this same pass, so that they must find it begun.
  if (isReady) drawing.begin();

  useEffect(() => {
    if (isReady) drawing.end();
  }, [isReady, drawing]);

  return drawing;
}

function createDrawing() {
  let phase: 'ahead' | 'underWay' | 'over' = 'ahead';
  return {
    get isUnderWay() {
      return phase === 'underWay';
    },
    begin() {
      if (phase === 'ahead') phase = 'underWay';
    },
    end() {
      phase = 'over';
    },
  };
}
