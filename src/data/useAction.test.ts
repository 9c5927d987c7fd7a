/*
 * Checks through one rendered hook that overlapping runs are dropped, that a failure ends as state
 * and not as a rejection, and that the next run clears it.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useAction } from './useAction';

it('saves once, however fast the button is pressed, and again after a failure', async () => {
  const { result } = renderHook(useAction);
  const save = jest.fn().mockRejectedValueOnce(new Error('No answer')).mockResolvedValue('saved');
  const press = () => result.current.run(save);

  await act(async () => {
    // Both presses come before a new render, so the state `busy` alone couldn't stop the second.
    expect(await Promise.all([press(), press()])).toEqual([undefined, undefined]);
  });
  expect(save).toHaveBeenCalledTimes(1);
  expect(result.current).toMatchObject({ busy: false, error: { message: 'No answer' } });

  await act(async () => {
    expect(await press()).toBe('saved');
  });
  expect(result.current.error).toBeNull();
});
