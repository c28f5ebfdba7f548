import { NotHere, onPhone } from './platform';

/** Reads the code in the camera's picture, if there is one. */
type Decoder = (picture: HTMLVideoElement) => Promise<string | undefined>;
type Found = (text: string | null) => void;
type Close = () => unknown;

interface Detector {
  detect(picture: HTMLVideoElement): Promise<{ rawValue: string }[]>;
}
interface DetectorClass {
  new (options: { formats: ['qr_code'] }): Detector;
  getSupportedFormats(): Promise<readonly string[]>;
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
  const close = await (onPhone() ? openPhoneCamera(found, stop) : openBrowserCamera(found, stop));
  try {
    return await first;
  } finally {
    await close();
  }
}

async function openPhoneCamera(found: Found, stop: AbortSignal): Promise<Close> {
  const { BarcodeFormat, BarcodeScanner } = await import('@capacitor-mlkit/barcode-scanning');
  const { camera } = await BarcodeScanner.requestPermissions();
  if (stop.aborted) return () => undefined;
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

async function openBrowserCamera(found: Found, stop: AbortSignal): Promise<Close> {
  if (!('mediaDevices' in navigator)) throw new NotHere();
  const decode = await findDecoder();
  if (stop.aborted) return () => undefined;
  const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } });
  const picture = document.createElement('video');
  Object.assign(picture, { autoplay: true, muted: true, playsInline: true, srcObject: stream });
  Object.assign(picture.style, {
    position: 'fixed',
    inset: '0',
    width: '100%',
    height: '100%',
    objectFit: 'cover',
    zIndex: '-1',
  });
  document.body.prepend(picture);

  let timer = setTimeout(look);
  async function look() {
    // The picture can't be read until the camera has started.
    const text = await decode(picture).catch(() => undefined);
    if (text !== undefined) found(text);
    else if (picture.isConnected) timer = setTimeout(look, 200);
  }
  return () => {
    clearTimeout(timer);
    stream.getTracks().forEach((track) => track.stop());
    picture.remove();
  };
}

/** The browser's own decoder, or else one that the app brings. */
async function findDecoder(): Promise<Decoder> {
  const { BarcodeDetector } = globalThis as { BarcodeDetector?: DetectorClass };
  const readsCodes = BarcodeDetector && (await BarcodeDetector.getSupportedFormats()).includes('qr_code');
  const detector = new (readsCodes ? BarcodeDetector : await ownDetector())({ formats: ['qr_code'] });
  return async (picture) => (await detector.detect(picture))[0]?.rawValue;
}

async function ownDetector(): Promise<DetectorClass> {
  const { BarcodeDetector, prepareZXingModule } = await import('barcode-detector/ponyfill');
  // its own default is a file on somebody else's site
  prepareZXingModule({ overrides: { locateFile: (file: string) => new URL(`assets/${file}`, document.baseURI).href } });
  return BarcodeDetector;
}
