import { config_geocoder } from '../config';
import type { Place } from '../device/position';

interface Found {
  readonly lat: string;
  readonly lon: string;
  readonly address?: Partial<Record<'road' | 'house_number' | 'city' | 'town' | 'village' | 'country', string>>;
}

async function ask<T>(service: string, route: string, query: Record<string, string>): Promise<T | undefined> {
  if (!service) return undefined;
  try {
    const reply = await fetch(`${service}/${route}?${new URLSearchParams({ format: 'jsonv2', ...query }).toString()}`, {
      signal: AbortSignal.timeout(10_000),
    });
    return reply.ok ? ((await reply.json()) as T) : undefined;
  } catch {
    return undefined;
  }
}

/** Undefined when nobody knows, and when no service is configured. */
export async function getPositionByAddress(q: string, service = config_geocoder): Promise<Place | undefined> {
  const [found] = (await ask<Found[]>(service, 'search', { q })) ?? [];
  return found && { lat: Number(found.lat), lng: Number(found.lon) };
}

/** The address at a place, as one line. */
export async function doGeocode({ lat, lng }: Place, service = config_geocoder): Promise<string> {
  const { road, house_number, city, town, village, country } =
    (await ask<Found>(service, 'reverse', { lat: String(lat), lon: String(lng) }))?.address ?? {};
  return [[road, house_number].filter(Boolean).join(' '), city ?? town ?? village, country].filter(Boolean).join(', ');
}
