import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import * as L from 'leaflet';
import { provideIonic } from '../navigation/provide-ionic';
import { fakeServer, unreachable } from '../testing/fake-server';
import { eventually } from '../testing/eventually';
import { doGeocode, getPositionByAddress } from './geocoder';
import { MapsViewPage } from './maps-view.page';
import { PlacesMap, type Store } from './places-map';

const geo = { lat: -2.1, lng: -79.8 };
const store = (id: number): Store => ({
  partner_latitude: id,
  partner_longitude: id,
  display_name: `<b>Store</b> ${id}`,
  contact_address: 'Calle Mayor 1',
});

async function open(inputs: object): Promise<HTMLElement> {
  const fixture = TestBed.createComponent(MapsViewPage);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}
const markers = (page: HTMLElement) => page.querySelectorAll<HTMLElement>('.leaflet-marker-icon');

beforeEach(() => {
  // markers out of sight are left out, and here nothing has a size
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(390);
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(800);
  TestBed.configureTestingModule({ providers: [provideIonic(), provideTranslateService()] });
});

it('marks the given point and says where it is, whatever else is given', async () => {
  const page = await open({ geo, address: 'Calle <i>Mayor</i> 1', liststores: [store(1), store(40)] });
  await eventually(() =>
    expect(page.querySelector('.leaflet-popup-content')?.textContent).toBe('Calle <i>Mayor</i> 1'),
  );
  expect(markers(page)).toHaveLength(1);
});

it.each([1, 2])('shows a list of %i places', async (count) => {
  const page = await open({ liststores: [store(1), store(40)].slice(0, count) });
  await eventually(() => expect(markers(page)).toHaveLength(count));
  markers(page)[0]!.click();
  await eventually(() =>
    expect(page.querySelector('.leaflet-popup-content')?.textContent).toMatch(/^<b>Store<\/b> \d+Calle Mayor 1$/),
  );
});

it('shows where the phone is when nothing is given, and an empty map when that is not known', async () => {
  const found = vi.fn((done: PositionCallback, _refused?: PositionErrorCallback) =>
    done({ coords: { latitude: 1, longitude: 2 } } as GeolocationPosition),
  );
  vi.stubGlobal('navigator', Object.assign(Object.create(navigator), { geolocation: { getCurrentPosition: found } }));
  const page = await open({});
  await eventually(() => expect(markers(page)).toHaveLength(1));
  const withPlace = await open({ geo });
  await eventually(() => expect(withPlace.querySelector('.here')).not.toBeNull());
  found.mockImplementation((_, refused) => refused?.({} as GeolocationPositionError));
  const other = await open({});
  await eventually(() => expect(found).toHaveBeenCalledTimes(3));
  expect(other.querySelector('.leaflet-container')).not.toBeNull();
  expect(markers(other)).toHaveLength(0);
  expect(other.querySelector('.here')).toBeNull();
  vi.unstubAllGlobals();
});

it('draws the points and lines of a document, longitude first', () => {
  const element = document.createElement('div');
  const fitBounds = vi.spyOn(L.Map.prototype, 'fitBounds');
  const shape = (kind: string, coordinates: string) =>
    `<Placemark><name>A</name><${kind}><coordinates>${coordinates}</coordinates></${kind}></Placemark>`;
  new PlacesMap(element).addKML(
    `<kml>${shape('Point', '-79.8,-2.1,0')}${shape('LineString', '-79.8,-2.1 -79.9,-2.2')}</kml>`,
  );
  expect([markers(element).length, element.querySelectorAll('path').length]).toEqual([1, 1]);
  const bounds = fitBounds.mock.lastCall![0] as L.LatLngBounds;
  expect([bounds.getNorthEast(), bounds.getSouthWest()]).toEqual([geo, { lat: -2.2, lng: -79.9 }]);
});

it('asks the configured service for places and addresses, and does without it', async () => {
  const service = 'https://places.example';
  const found = {
    lat: '-2.1',
    lon: '-79.8',
    address: { road: 'Calle Mayor', town: 'Valdeluna', country: 'Costa Alta' },
  };
  const sent = fakeServer(({ url }) => Response.json(url.includes('/search') ? [found] : found));
  expect(await getPositionByAddress('Calle Mayor 1 & 2', service)).toEqual(geo);
  expect(await doGeocode(geo, service)).toBe('Calle Mayor, Valdeluna, Costa Alta');
  expect(sent[0]!.url).toBe(`${service}/search?format=jsonv2&q=Calle+Mayor+1+%26+2`);
  expect(await doGeocode(geo)).toBe('');
  expect(sent).toHaveLength(2);
  fakeServer(unreachable);
  expect([await getPositionByAddress('x', service), await doGeocode(geo, service)]).toEqual([undefined, '']);
});
