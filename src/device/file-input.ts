interface Choice {
  accept?: string;
  multiple?: boolean;
  /** On a phone's browser: take a picture instead of choosing one. */
  capture?: 'environment' | 'user';
}

/** Opens the system's file chooser; nothing chosen gives an empty list. Call it straight from a tap. */
export function chooseFiles({ accept = '', multiple = false, capture }: Choice = {}): Promise<File[]> {
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = accept;
  input.multiple = multiple;
  input.hidden = true;
  if (capture) input.setAttribute('capture', capture);
  document.body.append(input);
  return new Promise((resolve) => {
    const done = () => {
      input.remove();
      resolve([...(input.files ?? [])]);
    };
    input.addEventListener('change', done, { once: true });
    input.addEventListener('cancel', done, { once: true });
    input.click();
  });
}

/** Plain Base64, without the head of a data address. */
export function toBase64(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve((reader.result as string).replace(/^[^,]*,?/, ''));
    reader.onerror = () => reject(reader.error ?? new Error('unreadable file'));
    reader.readAsDataURL(content);
  });
}
