import { computed, signal } from '@angular/core';
import { pickPictures, takePicture } from '../../device/camera';

/** The pictures that somebody adds to a form, from the camera or the gallery: JPEG data in Base64. */
export class ChosenPictures {
  /** Those that are encoded and can be shown. What is sent comes from `all`, which waits for the rest. */
  readonly ready = signal<readonly string[]>([]);
  private readonly encoding = signal<readonly Promise<void>[]>([]);
  readonly busy = computed(() => this.encoding().length > 0);

  /** `several`: a new picture joins the others; else it replaces the one before. */
  constructor(private readonly several = false) {}

  take(): void {
    this.add(async (chosen) => [(await takePicture({ chosen })) ?? []].flat());
  }

  pick(): void {
    this.add((chosen) => pickPictures({ multiple: this.several, chosen }));
  }

  /** Waits for those that were chosen and are still being encoded, which takes seconds for a large one. */
  async all(): Promise<readonly string[]> {
    await Promise.all(this.encoding());
    return this.ready();
  }

  /** The wait begins with the choice: a chooser that is left without a word must not hold up a save. */
  private add(choose: (chosen: () => void) => Promise<readonly string[]>): void {
    const added: Promise<void> = choose(() => this.encoding.update((all) => [...all, added]))
      .then((pictures) => {
        if (pictures.length) this.ready.update((before) => (this.several ? [...before, ...pictures] : pictures));
      })
      .catch((error: unknown) => console.warn('ChosenPictures:', error))
      .finally(() => this.encoding.update((all) => all.filter((other) => other !== added)));
  }
}
