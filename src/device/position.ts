import { NotHere, onPhone } from './platform';

export interface Place {
  lat: number;
  lng: number;
}

const OPTIONS = { enableHighAccuracy: true, timeout: 15_000, maximumAge: 60_000 };

/** Where the phone is. Rejects when the user refuses or it can't be found out. */
export async function currentPosition(): Promise<Place> {
  const { coords } = await (onPhone() ? fromPhone() : fromBrowser());
  return { lat: coords.latitude, lng: coords.longitude };
}

async function fromPhone() {
  const { Geolocation } = await import('@capacitor/geolocation');
  return Geolocation.getCurrentPosition(OPTIONS);
}

function fromBrowser(): Promise<GeolocationPosition> {
  if (!('geolocation' in navigator)) throw new NotHere();
  return new Promise((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject, OPTIONS));
}
