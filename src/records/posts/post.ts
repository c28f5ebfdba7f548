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
  /** Markup that leads to what other frames would show. */
  readonly links: string;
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

/** The players that the server's own editor embeds. */
const PLAYERS = [
  'https://www.youtube.com/embed/',
  'https://www.youtube-nocookie.com/embed/',
  'https://player.vimeo.com/video/',
  'https://www.dailymotion.com/embed/',
  'https://player.youku.com/embed/',
  'https://www.instagram.com/p/',
  'https://instagram.com/p/',
  'https://vine.co/v/',
];
const isVideo = (address: string) => PLAYERS.some((player) => address.startsWith(player));

/**
 * Takes the frames out of a post's markup, where Angular would drop them. Only those of known players may show: on a phone,
 * the scripts of any frame can reach the app's native side.
 */
export function withoutFrames(html: string): Pick<Post, 'videos' | 'links'> & { html: string } {
  if (!/<iframe/i.test(html)) return { html, videos: [], links: '' };
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  const frames = [...body.querySelectorAll('iframe')];
  for (const frame of frames) (frame.closest('.media_iframe_video') ?? frame).remove();
  const addresses = frames.flatMap((frame) => outsideAddress(frame.getAttribute('src') ?? '') ?? []);
  return {
    html: body.innerHTML,
    videos: addresses.filter(isVideo),
    links: addresses.map((address) => (isVideo(address) ? '' : linkTo(address))).join(''),
  };
}

function linkTo(address: string): string {
  const line = document.createElement('p');
  const link = line.appendChild(document.createElement('a'));
  link.href = link.textContent = address;
  return line.outerHTML;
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
