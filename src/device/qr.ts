import { NotHere, onPhone } from './platform';

/** Reads the code in the camera's picture, if there is one. */
type Decoder = (picture: HTMLVideoElement) => Promise<string | undefined>;
type Found = (text: string | null) => void;
type Close = () => unknown;

interface Detector {
  detect(picture: HTMLVideoElement): Promise<{ rawValue: string }[]>;
}
interface DetectorClass {
  new (options: { formats: string[] }): Detector;
  getSupportedFormats(): Promise<string[]>;
}

/**
 * The text of the first QR code that the camera sees; null once `stop` is called. The camera's picture lies behind the
 * page, so whoever scans makes the page transparent. Rejects when there is no camera or it is not allowed.
 */
export async function scanCode(stop: AbortSignal): Promise<string | null> {
  let found!: Found;
  const first = new Promise<string | null>((resolve) => (found = resolve));
  if (stop.aborted) return null;
  stop.addEventListener('abort', () => found(null), { once: true });
  const close = await (onPhone() ? openPhoneCamera(found) : openBrowserCamera(found));
  try {
    return await first;
  } finally {
    await close();
  }
}

async function openPhoneCamera(found: Found): Promise<Close> {
  const { BarcodeFormat, BarcodeScanner } = await import('@capacitor-mlkit/barcode-scanning');
  const { camera } = await BarcodeScanner.requestPermissions();
  if (camera !== 'granted') throw new Error('the camera is not allowed');
  await BarcodeScanner.startScan({ formats: [BarcodeFormat.QrCode] });
  const listener = await BarcodeScanner.addListener('barcodesScanned', ({ barcodes }) => {
    if (barcodes[0]) found(barcodes[0].rawValue ?? barcodes[0].displayValue);
  });
  return async () => {
    await listener.remove();
    await BarcodeScanner.stopScan();
  };
}

async function openBrowserCamera(found: Found): Promise<Close> {
  const decode = await findDecoder();
  if (!decode || !('mediaDevices' in navigator)) throw new NotHere();
  const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });
  const picture = document.createElement('video');
  Object.assign(picture, { autoplay: true, muted: true, playsInline: true, srcObject: stream });
  Object.assign(picture.style, { position: 'fixed', inset: '0', width: '100%', height: '100%', objectFit: 'cover', zIndex: '-1' });
  document.body.prepend(picture);

  let timer = setTimeout(look);
  async function look() {
    // The picture can't be read until the camera has started.
    const text = await decode!(picture).catch(() => undefined);
    if (text !== undefined) found(text);
    else if (picture.isConnected) timer = setTimeout(look, 200);
  }
  return () => {
    clearTimeout(timer);
    stream.getTracks().forEach((track) => track.stop());
    picture.remove();
  };
}

/** The browser's own decoder. A decoder for browsers without one belongs here. */
async function findDecoder(): Promise<Decoder | null> {
  const { BarcodeDetector } = globalThis as { BarcodeDetector?: DetectorClass };
  if (!BarcodeDetector || !(await BarcodeDetector.getSupportedFormats()).includes('qr_code')) return null;
  const detector = new BarcodeDetector({ formats: ['qr_code'] });
  return async (picture) => (await detector.detect(picture))[0]?.rawValue;
}
