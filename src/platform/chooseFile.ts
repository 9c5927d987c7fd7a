/**
 * Opens a browser's own dialog for one file, which it allows only on a press. Null when the user chooses none.
 */
export function chooseFile(accept: string, { camera = false } = {}): Promise<File | null> {
  return new Promise((resolve) => {
    // Long after a press nothing would open, and nothing would say so.
    if (navigator.userActivation?.isActive === false) return resolve(null);
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = accept;
    if (camera) input.capture = 'environment';

    const finish = () => {
      input.remove();
      resolve(input.files?.[0] ?? null);
    };
    input.onchange = finish;
    input.oncancel = finish;
    // Some browsers forget an input that is not on the page.
    input.hidden = true;
    document.body.append(input);
    input.click();
  });
}
