import * as L from 'leaflet';
import styles from 'leaflet/dist/leaflet.css' with { loader: 'text' };
import type { Place } from '../device/position';
import { config_map_attribution, config_map_tiles } from '../config';

/** A partner with its position. */
export interface Store {
  readonly partner_latitude: number;
  readonly partner_longitude: number;
  readonly display_name: string;
  readonly contact_address: string;
}

const START: L.LatLngExpression = [21.161924, -86.851527];
const CLOSE = 15;

const icon = L.icon({
  iconUrl: 'assets/markercluster/marker.png',
  iconSize: [36, 48],
  iconAnchor: [18, 47],
  popupAnchor: [0, -48],
});

/** Names and addresses come from others: they are shown as text, never as markup. */
function label(title: string, line = ''): HTMLElement {
  const element = document.createElement('div');
  const name = element.appendChild(document.createElement('b'));
  name.textContent = title;
  if (line) element.appendChild(document.createElement('p')).textContent = line;
  return element;
}

/** Leaflet and all that draws on it. Load it when a map is shown, not before. */
export class PlacesMap {
  private readonly map: L.Map;
  private readonly marks = L.featureGroup();
  private readonly here: L.CircleMarker;

  constructor(element: HTMLElement) {
    if (!document.getElementById('leaflet'))
      document.head.append(Object.assign(document.createElement('style'), { id: 'leaflet', textContent: styles }));
    this.map = L.map(element, { center: START, zoom: 10, maxZoom: 18, attributionControl: !!config_map_attribution });
    this.map.attributionControl?.setPrefix(false);
    (config_map_tiles
      ? L.tileLayer(config_map_tiles, { attribution: config_map_attribution })
      : new L.GridLayer({ tileSize: 128 })
    ).addTo(this.map);
    this.marks.addTo(this.map);
    this.here = L.circleMarker(START, { className: 'here', radius: 8 });
  }

  /** One marker, with the camera on it. */
  mark(place: Place): (title: string) => void {
    const marker = L.marker(place, { icon, alt: '', keyboard: false }).addTo(this.marks);
    marker.getElement()?.classList.add('bounce');
    this.map.setView(place, CLOSE);
    return (title) => marker.bindPopup(label(title)).openPopup();
  }

  async addCluster(stores: readonly Store[]): Promise<void> {
    const { MarkerClusterGroup } = await import('leaflet.markercluster');
    const group = new MarkerClusterGroup({
      iconCreateFunction: (cluster) => {
        const count = cluster.getChildCount();
        const size = count < 10 ? 44 : 56;
        return L.divIcon({
          html: String(count),
          className: count < 10 ? 'cluster small' : 'cluster large',
          iconSize: [size, size],
        });
      },
    });
    for (const {
      partner_latitude: lat,
      partner_longitude: lng,
      display_name: name,
      contact_address: address,
    } of stores) {
      group.addLayer(L.marker([lat, lng], { icon, alt: name }).bindPopup(label(name, address)));
    }
    this.map.fitBounds(
      L.latLngBounds(stores.map((store): L.LatLngTuple => [store.partner_latitude, store.partner_longitude])),
      { padding: [40, 40], maxZoom: CLOSE },
    );
    this.map.addLayer(group as unknown as L.Layer);
  }

  /** Where the phone is. The camera stays. */
  showHere(place: Place): void {
    this.here.setLatLng(place).addTo(this.map);
  }

  moveTo(place: Place): void {
    this.map.setView(place, CLOSE);
  }

  /** Points, lines and areas of a KML document. */
  addKML(text: string): void {
    for (const placemark of new DOMParser().parseFromString(text, 'text/xml').getElementsByTagName('Placemark')) {
      const name = placemark.getElementsByTagName('name')[0]?.textContent ?? '';
      for (const shape of placemark.getElementsByTagName('coordinates')) {
        const line = shape.textContent
          .trim()
          .split(/\s+/)
          .map((point): L.LatLngTuple => {
            const [lng, lat] = point.split(',').map(Number);
            return [lat!, lng!];
          });
        const layer = line.length > 1 ? L.polyline(line) : L.marker(line[0]!, { icon, alt: name });
        layer.bindPopup(label(name)).addTo(this.marks);
      }
    }
    if (this.marks.getLayers().length) this.map.fitBounds(this.marks.getBounds());
  }

  remove(): void {
    this.map.remove();
  }
}
