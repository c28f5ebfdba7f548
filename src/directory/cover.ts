import type { Place } from '../device/position';
import type { Office } from './provider-records';

function parsed(json: string | false | undefined): unknown {
  try {
    return json ? JSON.parse(json) : undefined;
  } catch {
    return undefined;
  }
}

/** Where on the server a cover's picture is. It comes as a piece of a style, "url(/web/image/…)"; any other address gives none. */
export function coverPath(properties: string | false | undefined): string | undefined {
  const { 'background-image': image } = (parsed(properties) ?? {}) as { 'background-image'?: unknown };
  return /^url\((['"]?)(\/[^/\\].*)\1\)$/i.exec(String(image).trim())?.[2];
}

/** Where the first principal office is, and its address. Its point has the latitude first. */
export function principalPlace(offices: readonly Office[]): { geo: Place; address: string } | undefined {
  const office = offices.find(({ principal }) => principal === true);
  const point = parsed(office?.point) as { coordinates?: unknown } | undefined;
  const [lat, lng] = Array.isArray(point?.coordinates) ? (point.coordinates as unknown[]) : [];
  if (!office || typeof lat !== 'number' || typeof lng !== 'number') return undefined;
  return { geo: { lat, lng }, address: [office.street, office.city].filter(Boolean).join(', ') };
}
