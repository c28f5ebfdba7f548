/**
 * Android's web view draws all letters larger by the phone's text size, and leaves their boxes as they are. The theme
 * reckons with it where letters have only so much room.
 */
export function reckonWithTextZoom(): void {
  const probe = document.createElement('span');
  probe.style.fontSize = '100px';
  document.body.append(probe);
  const zoom = parseFloat(getComputedStyle(probe).fontSize) / 100;
  probe.remove();
  document.documentElement.style.setProperty('--text-zoom', `${zoom}`);
}
