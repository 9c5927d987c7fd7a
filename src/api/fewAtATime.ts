const FEW = 4;

/** Like `map`, for requests: only a few are under way at once, so that a slow phone finishes each in time. */
export async function fewAtATime<Item, Result>(
  items: readonly Item[],
  ask: (item: Item) => Promise<Result>,
): Promise<Result[]> {
  const results: Result[] = [];
  const waiting = items.entries();
  const askNext = async () => {
    for (const [index, item] of waiting) results[index] = await ask(item);
  };
  await Promise.all(Array.from({ length: FEW }, askNext));
  return results;
}
