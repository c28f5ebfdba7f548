import type { Place } from '../device/position';
import type { Office } from './provider-records';

/** Where the first principal office is, and its address. Its point has the latitude first. */
export function principalPlace(offices: readonly Office[]): { geo: Place; address: string } | undefined {
  const office = offices.find(({ principal }) => principal === true);
  const [lat, lng] = coordinates(office?.point);
  if (!office || typeof lat !== 'number' || typeof lng !== 'number') return undefined;
  return { geo: { lat, lng }, address: [office.street, office.city].filter(Boolean).join(', ') };
}

function coordinates(point: string | false | undefined): unknown[] {
  try {
    const { coordinates } = (JSON.parse(point || '{}') ?? {}) as { coordinates?: unknown };
    return Array.isArray(coordinates) ? coordinates : [];
  } catch {
    return [];
  }
}
