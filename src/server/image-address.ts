import type { LocalConfigProvider } from '../storage/local-config';
import { serverAddress } from './server-address';

/** The address of a record's picture, scaled by the server when a width is given. A width of 0 stands for a thumbnail. */
export function imageAddress(
  config: Pick<LocalConfigProvider, 'getServer'>,
  model: string,
  id: number,
  field: string,
  width?: number,
  height = width,
): string {
  const size = width === undefined ? '' : `/${width ? `${width}x${height}` : '48x48'}`;
  return serverAddress(config.getServer(), `/web/image/${model}/${id}/${field}${size}`);
}
