import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { AppEnvService } from '@core/environment/app-env.service';
import { TextsService } from '@core/texts/texts.service';
import * as leaflet from 'leaflet';

export interface MapMarker {
  lat: number;
  lng: number;
  name: string;
  /** Lines of the popup that opens with a click on the marker. */
  lines: readonly { text: string; bold?: boolean }[];
}

/** Highest zoom when the map is fitted to its markers, so that a single marker still shows its surroundings. */
const ZOOM = 13;

/** Builds a marker's popup from elements, because the map library would interpret a string as HTML. */
function windowOf({ lines }: MapMarker): HTMLElement {
  const content = document.createElement('div');
  for (const { text, bold } of lines) {
    const line = content.appendChild(document.createElement('div'));
    line.textContent = text;
    line.classList.toggle('fw-bold', !!bold);
  }
  return content;
}

/** A map that fills its parent element. Without the setting `map_tiles_url` the markers stand on a plain background. */
@Component({
  selector: 'map-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The map library creates the elements, so scoped styles wouldn't reach them.
  encapsulation: ViewEncapsulation.None,
  template: '',
  styleUrl: './map-view.component.scss',
})
export class MapViewComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly tiles = inject(AppEnvService).setting('map_tiles_url');
  private readonly texts = inject(TextsService);
  private readonly pins = leaflet.featureGroup();
  private map?: leaflet.Map;

  readonly markers = input.required<readonly MapMarker[]>();

  constructor() {
    afterRenderEffect(() => {
      const markers = this.markers();
      untracked(() => this.show(markers));
    });
    // Opening or closing the menu changes the map's width while the window keeps its size, so the element itself is observed.
    const size = new ResizeObserver(() => this.map?.invalidateSize());
    size.observe(this.host);
    inject(DestroyRef).onDestroy(() => {
      size.disconnect();
      this.map?.remove();
    });
  }

  private show(markers: readonly MapMarker[]): void {
    const map = (this.map ??= this.createMap());
    const icon = leaflet.divIcon({
      className: 'pin fas fa-map-marker-alt',
      iconSize: [24, 32],
      iconAnchor: [12, 32],
      popupAnchor: [0, -30],
    });
    this.pins.clearLayers();
    for (const each of markers) {
      const pin = leaflet.marker([each.lat, each.lng], { icon, title: each.name });
      pin.bindPopup(() => windowOf(each), { closeButton: false }).addTo(this.pins);
      pin.getElement()?.setAttribute('aria-label', each.name);
    }
    // The padding keeps markers from ending up under the zoom buttons.
    if (markers.length) map.fitBounds(this.pins.getBounds(), { maxZoom: ZOOM, padding: [60, 40], animate: false });
  }

  private createMap(): leaflet.Map {
    // The mouse wheel scrolls the page down to the table instead of zooming the map. Zooming isn't animated, because an
    // animation that still runs when the user leaves the screen would throw an error.
    const still = { scrollWheelZoom: false, zoomAnimation: false };
    const map = leaflet.map(this.host, {
      ...still,
      center: [0, 0],
      zoom: 1,
      maxZoom: 18,
      zoomControl: false,
      attributionControl: false,
    });
    const zoomInTitle = this.texts.translateLabel('DASHBOARD.USER_HISTORY.ZOOM_IN');
    const zoomOutTitle = this.texts.translateLabel('DASHBOARD.USER_HISTORY.ZOOM_OUT');
    leaflet.control.zoom({ zoomInTitle, zoomOutTitle }).addTo(map);
    if (this.tiles) leaflet.tileLayer(this.tiles).addTo(map);
    return map.addLayer(this.pins);
  }
}
