import { type WritableSignal, signal } from '@angular/core';
import { outsideAddress } from '../../device/outside';
import type { CommentRow, PostRow } from './get-data-wall';

/** Pages that show the same post share it: what is written on one appears on the other. */
export interface PostComment extends Omit<CommentRow, 'children'> {
  readonly children: WritableSignal<readonly PostComment[]>;
  /** Whether the line to answer it in is open. */
  readonly sendForm: WritableSignal<boolean>;
}

export interface Post extends Omit<
  PostRow,
  'title' | 'content' | 'images_urls' | 'messages' | 'likes' | 'dislikes' | 'im_like' | 'im_dislike'
> {
  readonly title: string;
  readonly content: string;
  /** Addresses of frames that show a video. */
  readonly videos: readonly string[];
  readonly pictures: readonly string[];
  readonly messages: WritableSignal<readonly PostComment[]>;
  likes: number;
  dislikes: number;
  im_like: boolean;
  im_dislike: boolean;
}

export const toComment = ({ children, ...comment }: CommentRow): PostComment => ({
  ...comment,
  children: signal((children || []).map(toComment)),
  sendForm: signal(false),
});

/** The list may have been read again since the comment was sent, and hold it already. */
export function addComment(list: WritableSignal<readonly PostComment[]>, row: CommentRow): void {
  list.update((comments) => (comments.some(({ id }) => id === row.id) ? comments : [...comments, toComment(row)]));
}

/**
 * Takes the frames out of a post's markup, where Angular would drop them, and gives the addresses of those that may show:
 * a page of the app's or the server's own address would run with the user's rights.
 */
export function withoutFrames(html: string, own: readonly string[]): { html: string; videos: string[] } {
  if (!/<iframe/i.test(html)) return { html, videos: [] };
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  const frames = [...body.querySelectorAll('iframe')];
  for (const frame of frames) (frame.closest('.media_iframe_video') ?? frame).remove();
  const addresses = frames.map((frame) => outsideAddress(frame.getAttribute('src') ?? '') ?? '');
  return {
    html: body.innerHTML,
    videos: addresses.filter((address) => address.startsWith('https:') && !own.includes(new URL(address).host)),
  };
}

/** Links that lead nowhere become plain text. */
export function withoutLinks(html: string, leadsNowhere: (address: string) => boolean): string {
  if (!/<a\s/i.test(html)) return html;
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  for (const link of body.querySelectorAll('a')) {
    if (leadsNowhere(link.getAttribute('href') ?? '')) link.replaceWith(...link.childNodes);
  }
  return body.innerHTML;
}
