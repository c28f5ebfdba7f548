import { NotHere } from './platform';
import { scanCode } from './qr';

describe('scanning in a browser', () => {
  const stop = vi.fn();
  let codes: { rawValue: string }[] = [];

  beforeEach(() => {
    stop.mockClear();
    vi.stubGlobal('BarcodeDetector', class {
      static getSupportedFormats = () => Promise.resolve(['qr_code']);
      detect = () => Promise.resolve(codes);
    });
    Object.defineProperty(navigator, 'mediaDevices', {
      configurable: true,
      value: { getUserMedia: () => Promise.resolve({ getTracks: () => [{ stop }] }) },
    });
  });
  afterEach(() => vi.unstubAllGlobals());

  const closed = () => {
    expect(stop).toHaveBeenCalledOnce();
    expect(document.querySelector('video')).toBeNull();
  };

  it('gives the first code and closes the camera', async () => {
    codes = [{ rawValue: '/lawfirm/a-7' }];
    expect(await scanCode(new AbortController().signal)).toBe('/lawfirm/a-7');
    closed();
  });

  it('closes the camera when the user leaves, also while it is still opening', async () => {
    codes = [];
    const leave = new AbortController();
    const text = scanCode(leave.signal);
    leave.abort();
    expect(await text).toBeNull();
    closed();
  });

  it('says so where the browser has no decoder', async () => {
    vi.stubGlobal('BarcodeDetector', undefined);
    await expect(scanCode(new AbortController().signal)).rejects.toBeInstanceOf(NotHere);
  });
});
