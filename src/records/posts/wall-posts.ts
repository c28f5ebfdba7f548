import { inject, signal } from '@angular/core';
import { BaseOnClickEvents } from '../link-router';
import { type PostRow, type WallSource, getDataWall } from './get-data-wall';
import { type Domain, syncdateOf } from '../../server/types';
import { PagedRows, type RowsPage, type RowsPlace } from '../../ui/list/paged-rows';
import { PagsTool } from '../../ui/record/pags-tool';
import { type Post, toComment, withoutFrames, withoutLinks } from './post';

interface Options {
  /** What has to be done before the first request can be sent. */
  readonly ready?: () => Promise<unknown>;
  /** A single post, as a link names it. */
  readonly only?: () => number | undefined;
}

/** The posts of a wall, page by page. Make one where `inject` may be called. */
export class WallPosts {
  readonly list = new PagedRows<Post>((place) => this.read(place), 3);
  private readonly links = inject(BaseOnClickEvents);
  private readonly wall = inject(getDataWall);
  private returning = false;

  constructor(
    private readonly source: () => WallSource,
    private readonly options: Options = {},
  ) {}

  /** Begins anew with the first page. */
  reload(): Promise<void> {
    this.returning = false;
    return this.list.restart({ keep: true });
  }

  /** New posts come on top; those read further down stay, so that nobody loses their place. */
  catchUp(): Promise<void> {
    this.returning = true;
    return this.list.restart({ keep: true });
  }

  /** Something was done to the post: it shows as the server has it now, or no more. */
  async again(id: number): Promise<void> {
    try {
      const answer = await this.wall.getNews(this.source(), { page: 1, extra_domain: [['id', '=', id]] });
      if (syncdateOf(answer)) throw new Error('The server did not answer');
      const [post] = answer.news.map((row) => this.toPost(row));
      this.list.rows.update((posts) => posts.flatMap((shown) => (shown.id === id ? (post ?? []) : shown)));
    } catch (error) {
      console.warn('WallPosts.again:', error);
      await this.reload();
    }
  }

  private async read({ page, pages }: RowsPlace): Promise<RowsPage<Post>> {
    await this.options.ready?.();
    const only = this.options.only?.();
    const extra_domain: Domain | undefined = only ? [['id', '=', only]] : undefined;
    const reply = await this.wall.getNews(this.source(), { page, extra_domain });
    const posts = reply.news.map((row) => this.toPost(row));
    const joined = pages && this.returning ? above(posts, this.list.rows()) : undefined;
    const upTo = joined ? pages! : page;
    return {
      rows: joined ?? posts,
      last: !PagsTool.getPageOfPager(upTo, reply.pager).hasMoreData,
      pages: upTo,
      syncdate: syncdateOf(reply),
    };
  }

  private toPost({ title, content, images_urls, messages, ...row }: PostRow): Post {
    const isFeed = this.source().news === 'news';
    const complete = (html: string | false) => {
      const text = this.wall.remplaseServerLink(html);
      return isFeed ? withoutLinks(text, (address) => !this.links.knows(address)) : text;
    };
    const { html, videos, links } = withoutFrames(complete(content));
    const pictures = (images_urls || []).map((path) => this.wall.getImageUrl(path));
    return {
      ...row,
      title: complete(title),
      content: html,
      videos,
      links,
      pictures,
      messages: signal((messages || []).map(toComment)),
    };
  }
}

/** The newest posts over those on screen; undefined when there may be more between them. */
function above(newest: readonly Post[], shown: readonly Post[]): Post[] | undefined {
  const ids = new Set(newest.map(({ id }) => id));
  const last = shown.findLastIndex(({ id }) => ids.has(id));
  return last < 0 ? undefined : [...newest, ...shown.slice(last + 1)];
}
