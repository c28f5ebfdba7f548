// The classes that ionicons leaves to its own element
const STYLE = '<style>.ionicon-fill-none{fill:none}.ionicon-stroke-width{stroke:#000;stroke-width:32px}</style>';

/**
 * Icons for pieces that a long list holds by the hundred, where each ion-icon costs as much as the rest of its row:
 * `<i class="icon">` with `--icon: var(--icon-eye-outline)` in its style.
 */
export function addLightIcons(icons: Readonly<Record<string, string>>): void {
  for (const [name, icon] of Object.entries(icons)) {
    const svg = icon.slice(icon.indexOf('<svg')).replace('>', `>${STYLE}`);
    const property = name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);
    document.documentElement.style.setProperty(
      `--icon-${property}`,
      `url("data:image/svg+xml,${encodeURIComponent(svg)}")`,
    );
  }
}
