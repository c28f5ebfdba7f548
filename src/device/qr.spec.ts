import { fakePhone } from '../testing/fake-phone';
import { eventually } from '../testing/eventually';
import { NotHere } from './platform';
import { scanCode } from './qr';

afterEach(() => vi.unstubAllGlobals());

describe('scanning in a browser', () => {
  const stop = vi.fn();
  let codes: { rawValue: string }[] = [];

  beforeEach(() => {
    stop.mockClear();
    vi.stubGlobal(
      'BarcodeDetector',
      class {
        static getSupportedFormats = () => Promise.resolve(['qr_code']);
        detect = () => Promise.resolve(codes);
      },
    );
    Object.defineProperty(navigator, 'mediaDevices', {
      configurable: true,
      value: { getUserMedia: () => Promise.resolve({ getTracks: () => [{ stop }] }) },
    });
  });

  const closed = () => {
    expect(stop).toHaveBeenCalledOnce();
    expect(document.querySelector('video')).toBeNull();
  };

  it('gives the first code and closes the camera', async () => {
    codes = [{ rawValue: '/lawfirm/a-7' }];
    expect(await scanCode(new AbortController().signal)).toBe('/lawfirm/a-7');
    closed();
  });

  it('closes the camera when the user leaves, also when it was only allowed then', async () => {
    codes = [];
    let allow!: (stream: object) => void;
    const getUserMedia = vi.fn(() => new Promise((resolve) => (allow = resolve)));
    Object.assign(navigator.mediaDevices, { getUserMedia });
    const leave = new AbortController();
    const text = scanCode(leave.signal);
    await eventually(() => expect(getUserMedia).toHaveBeenCalled());
    leave.abort();
    allow({ getTracks: () => [{ stop }] });
    expect(await text).toBeNull();
    closed();
  });

  it('says so where there is no camera', async () => {
    Reflect.deleteProperty(navigator, 'mediaDevices');
    await expect(scanCode(new AbortController().signal)).rejects.toBeInstanceOf(NotHere);
  });
});

it('a phone whose user has left meanwhile starts no camera', async () => {
  let allow!: (answer: object) => void;
  const requestPermissions = vi.fn(() => new Promise((resolve) => (allow = resolve)));
  const startScan = vi.fn();
  fakePhone({ BarcodeScanner: { requestPermissions, startScan } });
  const leave = new AbortController();
  const text = scanCode(leave.signal);
  await eventually(() => expect(requestPermissions).toHaveBeenCalled());
  leave.abort();
  allow({ camera: 'granted' });
  expect(await text).toBeNull();
  expect(startScan).not.toHaveBeenCalled();
});
