import { Injectable, inject } from '@angular/core';
import { LocalConfigProvider } from '../../storage/local-config';
import { GetImagesTool } from '../../server/get-images-tool';
import { OdooProvider } from '../../server/odoo-provider';
import type { Answer, Domain, Values } from '../../server/types';
import { serverAddress } from '../../server/server-address';

const POST = 'wall.news';

export const attachmentModel = ['name', 'mimetype', 'checksum', 'url', 'type'];

/** A comment on a post, or the answer to one. */
export interface CommentRow {
  readonly id: number;
  readonly author: { readonly id?: number; readonly name: string };
  /** HTML, as are a post's title and content. */
  readonly body: string;
  readonly date: string;
  readonly children?: readonly CommentRow[] | false;
}

export interface PostRow {
  readonly id: number;
  readonly author_id: number;
  readonly title: string | false;
  readonly date: string;
  readonly content: string | false;
  /** Paths on the server. */
  readonly images_urls?: readonly string[] | false;
  readonly likes: number;
  readonly dislikes: number;
  readonly im_like: boolean;
  readonly im_dislike: boolean;
  readonly messages?: readonly CommentRow[] | false;
}

/** The feed of the network, or what one partner's wall shows. */
export type WallSource =
  { readonly news: 'news'; readonly wall_id: false } | { readonly news: 'wall'; readonly wall_id: number };

export interface WallRequest {
  /** Counts from 1. */
  readonly page: number;
  readonly extra_domain?: Domain;
}

export interface WallReply {
  readonly news: readonly PostRow[];
  readonly pager?: { readonly page_count?: number };
}

interface CommentReply {
  readonly id: number;
  readonly body: string;
  readonly date: string;
  readonly author: string;
  readonly author_id?: number;
  readonly image_url?: string;
}

/** The wall's requests. Votes are in `VotesProvider`. */
@Injectable({ providedIn: 'root' })
export class getDataWall {
  private readonly config = inject(LocalConfigProvider);
  private readonly odoo = inject(OdooProvider);

  /** One page of posts, also from the phone when it was read before. */
  getNews({ news, wall_id }: WallSource, { page, extra_domain }: WallRequest): Promise<Answer<WallReply>> {
    return this.odoo.readRequest('/app/wall', { page, news, wall_id, ...(extra_domain && { extra_domain }) });
  }

  async sentComment(res_id: number, message: string): Promise<CommentRow> {
    return commentOf(
      await this.odoo.sendRequest('/website_mail/post/json', { csrf_token: '', res_id, res_model: POST, message }),
    );
  }

  /** Answers a comment, or an answer to one. */
  async sentSubComment(parent_id: number, res_id: number, message: string): Promise<CommentRow> {
    return commentOf(
      await this.odoo.sendRequest('/website_mail/post/json', { parent_id, res_id, res_model: POST, message }),
    );
  }

  /** Gives the id of the new attachment. */
  sentImage(upload: string, filename: string): Promise<number> {
    return this.odoo.sendRequest('/website_wall/wall/app/attachment/add', { upload, filename });
  }

  getImagendata(ids: readonly number[]): Promise<(Values & { id: number })[]> {
    return this.odoo.call('ir.attachment', 'read', [ids, attachmentModel], {});
  }

  publish(content: string, attachments: readonly Values[]): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/wall/post', { content, attachments });
  }

  setPrivate(id: number): Promise<unknown> {
    return this.odoo.sendRequest('/website/publish', { id, object: POST });
  }

  setDelete(id: number): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/wall/remove', { id });
  }

  setHide(id: number): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/wall/hide', { id });
  }

  setToggleFollow(id: number): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/wall/news/toggle_follow', { id });
  }

  /** Reports a post. */
  setComments(news_id: number, reason_ids: readonly number[], comment: string): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/wall/denounce', { news_id, comment, reason_ids });
  }

  /** Puts a record on the user's own wall. */
  shares(res_id: number, res_model: string): Promise<unknown> {
    return this.odoo.sendRequest('/website_wall/share/wall', { comment: '', res_id, res_model });
  }

  getAutorUrl48x48(partner: number): string {
    return GetImagesTool.getImagePartner48x48(this.config, partner);
  }

  getImageUrl(path: string): string {
    return serverAddress(this.config.getServer(), path);
  }

  /** Posts are written for the server's own pages, so that they leave out its address, or the scheme of others. */
  remplaseServerLink(html: string | false | null | undefined): string {
    const complete = (_: string, name: string, other?: string) =>
      `${name.toLowerCase()}="${other ? 'https://' : serverAddress(this.config.getServer(), '/')}`;
    return (html || '').replace(/\b(href|src)="\/(\/)?/gi, complete);
  }

  /** Links as blocks that a page finds by their name and opens itself. `app-written` needs no such change. */
  remplaseLinkByFuncion(html: string | false | null | undefined): string {
    return (html || '').replace(/<a(?=[\s>])/gi, '<div name="weblink"').replace(/<\/a>/gi, '</div>');
  }
}

/** Some replies name the author only within the address of the picture. */
function commentOf({ author, author_id, image_url, id, body, date }: CommentReply): CommentRow {
  const partner = author_id || Number(/res\.partner\/(\d+)/.exec(image_url ?? '')?.[1]) || undefined;
  return { id, author: { id: partner, name: author }, body, date };
}
