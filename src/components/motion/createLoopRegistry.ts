/** Which looping animation a screen shows when several want to run. */
export const LOOP_PRIORITY = { skeleton: 3, progress: 2, activity: 1, ambient: 0 } as const;

export type LoopPriority = keyof typeof LOOP_PRIORITY | number;

interface LoopRequest {
  priority: number;
  onSlot: (isMine: boolean) => void;
}

export interface LoopRegistryRecord {
  /** Asks for the screen's one slot; answers how to give it back. */
  request: (priority: LoopPriority, onSlot: LoopRequest['onSlot']) => () => void;
}

/** Gives one slot to the most important request, among equals to the earliest. */
export function createLoopRegistry(): LoopRegistryRecord {
  const requests = new Set<LoopRequest>();
  let holder: LoopRequest | undefined;

  function elect(): void {
    let winner: LoopRequest | undefined;
    for (const request of requests) {
      if (!winner || request.priority > winner.priority) winner = request;
    }
    if (winner === holder) return;
    const previous = holder;
    holder = winner;
    if (previous && requests.has(previous)) previous.onSlot(false);
    winner?.onSlot(true);
  }

  return {
    request(priority, onSlot) {
      const request = {
        priority:
          typeof priority === 'number' ? priority : (LOOP_PRIORITY[priority] ?? LOOP_PRIORITY.ambient),
        onSlot,
      };
      requests.add(request);
      elect();
      return () => {
        if (requests.delete(request)) elect();
      };
    },
  };
}
