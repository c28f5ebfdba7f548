import type { LocalConfigProvider } from '../storage/local-config';
import { imageAddress } from './image-address';

export const GetImagesTool = {
  getImagePartner48x48: (config: LocalConfigProvider, id: number): string =>
    imageAddress(config, 'res.partner', id, 'image_small', 48),
};
