import type { MediaResult } from '@capacitor/camera';
import { chooseFiles, toBase64 } from './file-input';
import { onPhone } from './platform';

const CANCELLED = ['OS-PLUG-CAMR-0006', 'OS-PLUG-CAMR-0020'];

interface Choosing {
  /** Told when the user has chosen and the encoding begins. */
  readonly chosen?: () => void;
}

/** One picture from the camera, as JPEG data in Base64; null when the user takes none. */
export async function takePicture({ chosen }: Choosing = {}): Promise<string | null> {
  const [picture] = await fromCamera();
  chosen?.();
  return picture ?? null;
}

/** Pictures from the gallery, each as JPEG data in Base64, in the order chosen. One that can't be read is left out. */
export async function pickPictures({ multiple = true, chosen }: Choosing & { multiple?: boolean } = {}): Promise<
  string[]
> {
  const encoding = await fromGallery(multiple);
  chosen?.();
  const pictures = await Promise.allSettled(encoding);
  return pictures.flatMap((picture) => {
    if (picture.status === 'fulfilled') return picture.value;
    console.warn('picture left out:', picture.reason);
    return [];
  });
}

async function fromCamera(): Promise<Promise<string>[]> {
  if (!onPhone()) return (await chooseFiles({ accept: 'image/*', capture: 'environment' })).map(jpeg);
  const { Camera } = await import('@capacitor/camera');
  const photo = await unlessCancelled(Camera.takePhoto({ quality: 100, correctOrientation: true }));
  return photo ? [read(photo).then(jpeg)] : [];
}

async function fromGallery(multiple: boolean): Promise<Promise<string>[]> {
  if (!onPhone()) return (await chooseFiles({ accept: 'image/*', multiple })).map(jpeg);
  const { Camera } = await import('@capacitor/camera');
  const gallery = await unlessCancelled(
    Camera.chooseFromGallery({ allowMultipleSelection: multiple, correctOrientation: true }),
  );
  return (gallery?.results ?? []).map(async (photo) => jpeg(await read(photo)));
}

async function unlessCancelled<T>(choice: Promise<T>): Promise<T | null> {
  try {
    return await choice;
  } catch (error) {
    if (CANCELLED.includes((error as { code?: string }).code ?? '')) return null;
    throw error;
  }
}

async function read({ webPath }: MediaResult): Promise<Blob> {
  if (!webPath) throw new Error('the camera gave no picture');
  return (await fetch(webPath)).blob();
}

/** A JPEG stays as it is, byte for byte; other kinds are drawn anew, on white where they are transparent. */
async function jpeg(picture: Blob): Promise<string> {
  const start = await toBase64(picture.slice(0, 3));
  if (start === '/9j/') return toBase64(picture);
  const bitmap = await createImageBitmap(picture);
  const canvas = document.createElement('canvas');
  canvas.width = bitmap.width;
  canvas.height = bitmap.height;
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('the picture is too large to draw');
  pen.fillStyle = 'white';
  pen.fillRect(0, 0, canvas.width, canvas.height);
  pen.drawImage(bitmap, 0, 0);
  bitmap.close();
  return canvas.toDataURL('image/jpeg', 0.95).replace(/^[^,]*,/, '');
}
