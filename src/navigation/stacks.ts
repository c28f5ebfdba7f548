import { Injectable } from '@angular/core';
import type { Saves } from './saves';

/** What the app needs to know of a stack of pages. */
export interface Stack {
  readonly top: string;
  readonly depth: number;
  /** While pages slide in or out: ends when they stand. A page that is on its way out counts until then. */
  readonly slide?: Promise<void>;
  /** The innermost stack that can be seen from here: that of the chosen tab, say. */
  readonly front: Stack;
  readonly saves?: Saves;
  push(name: string, params: object): Promise<boolean>;
  setRoot(name: string, params: object): Promise<boolean>;
}

/** The stacks that lie over one another: the root of the app, and the windows opened over it. */
@Injectable({ providedIn: 'root' })
export class Stacks {
  private readonly layers: Stack[] = [];

  add(stack: Stack): void {
    this.layers.push(stack);
  }

  remove(stack: Stack): void {
    this.layers.splice(this.layers.indexOf(stack), 1);
  }

  get root(): Stack {
    const root = this.layers[0];
    if (!root) throw new Error('No page can open before the app has started');
    return root;
  }

  /** The window on top, or the root of the app. */
  get layer(): Stack {
    return this.layers.at(-1) ?? this.root;
  }

  /** The name of the page in front; empty while its code is loading. */
  get top(): string {
    return this.layers.at(-1)?.front.top ?? '';
  }

  get front(): Stack {
    return this.layer.front;
  }

  /** None before the app has started. */
  get saves(): Saves | undefined {
    return this.layers.at(-1)?.front.saves;
  }
}
