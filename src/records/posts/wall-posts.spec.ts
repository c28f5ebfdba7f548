/*
 * Runs `WallPosts`, and some of `getDataWall`, against a fake server that cuts its pages from
 * `held`. The tests change `held` between calls, as if others were writing and deleting posts, and
 * then compare the ids on the wall. They cover paging, catching up, reading one post again, and
 * how a row's markup, pictures and comments are prepared.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { BaseOnClickEvents } from '../link-router';
import { type PostRow, type WallSource, getDataWall } from './get-data-wall';
import { fakeServer } from '../../testing/fake-server';
import { LocalConfigProvider } from '../../storage/local-config';
import { WallPosts } from './wall-posts';

const FEED: WallSource = { news: 'news', wall_id: false };
/**
 * The least a post needs; `more` overrides any of it.
 */
const row = (id: number, more: Partial<PostRow> = {}): PostRow => {
  return {
    id,
    author_id: 3,
    title: 'Ana',
    date: '',
    content: '',
    likes: 0,
    dislikes: 0,
    im_like: false,
    im_dislike: false,
    ...more,
  };
};
/** What the server holds, newest first, two to a page. */
let held: PostRow[];

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  // Stands in for the link router: only addresses with "/lawyer/" in them lead somewhere.
  const links = { knows: (url: string) => url.includes('/lawyer/') };
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: BaseOnClickEvents, useValue: links }],
  });
  // Completed links and pictures in the expected results begin with this address.
  TestBed.inject(LocalConfigProvider).setServer('https://server.example');
  held = [5, 4, 3, 2, 1].map((id) => row(id));
});

function wallOf(source = FEED, only?: () => number | undefined) {
  // `held` is looked up at each request, so a test may replace it after the wall is made. `sent`
  // collects the requests.
  const sent = fakeServer(({ params }) => {
    const { page, extra_domain } = params as { page: number; extra_domain?: [[string, string, number]] };
    // Only the value of the first condition is read, so any `extra_domain` counts as a search by
    // id.
    const found = held.filter(({ id }) => !extra_domain || id === extra_domain[0][2]);
    // Pages count from 1: page 2 is `slice(2, 4)`, which holds posts 3 and 2 at the start. Five
    // posts make three pages.
    return { news: found.slice(page * 2 - 2, page * 2), pager: { page_count: Math.ceil(found.length / 2) } };
  });
  // The constructor runs in an injection context, where `inject` may be called.
  const wall = TestBed.runInInjectionContext(() => new WallPosts(() => source, { only }));
  return { sent, wall, ids: () => wall.list.rows().map(({ id }) => id) };
}

it('new posts come on top of those read so far, and none comes twice', async () => {
  const { wall, ids } = wallOf();
  await wall.list.restart();
  await wall.list.next();
  // The new post pushes the others down by one: page 1 is now 6 and 5, and page 3 is 2 and 1. Post
  // 2 is on screen already and must not be added again.
  held = [row(6), ...held];
  await wall.catchUp();
  expect(ids()).toEqual([6, 5, 4, 3, 2]);
  await wall.list.next();
  expect(ids()).toEqual([6, 5, 4, 3, 2, 1]);
  expect(wall.list.more()).toBe(false);

  // Page 1 is now 6 and 4. Post 5 stood between those two, so its absence there shows that it is
  // gone.
  held = held.filter(({ id }) => id !== 5);
  await wall.catchUp();
  expect(ids()).toEqual([6, 4, 3, 2, 1]);
});

it('begins anew when there may be more between the newest posts and those on screen', async () => {
  const { wall, ids } = wallOf();
  await wall.list.restart();
  await wall.list.next();
  // Page 1 is now 8 and 7, and neither is on screen. Putting them above 5 would hide the gap where
  // 6 belongs, so the wall starts over from page 1.
  held = [row(8), row(7), row(6), ...held];
  await wall.catchUp();
  expect(ids()).toEqual([8, 7]);
  await wall.list.next();
  expect(ids()).toEqual([8, 7, 6, 5]);
});

it('a post is read again alone, and goes when the server has it no more', async () => {
  const { sent, wall, ids } = wallOf();
  await wall.list.restart();
  await wall.list.next();
  // `flatMap` drops a post for which it gets an empty list: 3 disappears, 2 comes back with 9
  // likes, and the rest stay.
  held = held.flatMap((post) => (post.id === 3 ? [] : post.id === 2 ? row(2, { likes: 9 }) : post));
  await wall.again(3);
  await wall.again(2);
  expect(ids()).toEqual([5, 4, 2]);
  expect(wall.list.rows()[2]!.likes).toBe(9);
  // Reading one post again is an ordinary request for page 1, narrowed by the post's id.
  expect(sent.at(-1)!.params).toEqual({ page: 1, ...FEED, extra_domain: [['id', '=', 2]] });
});

it('a single post stays alone until the whole wall is asked for', async () => {
  // Passed as a function, so that the wall sees the later change. Until then `catchUp` must not
  // bring in 5 and 4, although they are newer.
  let only: number | undefined = 3;
  const { wall, ids } = wallOf(FEED, () => only);
  await wall.list.restart();
  await wall.catchUp();
  expect(ids()).toEqual([3]);
  only = undefined;
  await wall.reload();
  expect(ids()).toEqual([5, 4]);
});

it('links and pictures lead to the server; in the feed, links that lead nowhere are text', async () => {
  const content =
    '<p><a HREF="/lawyer/ana-3">Ana</a> <a href="https://elsewhere.example">más</a><img src="/web/image/9"></p>';
  // The upper-case HREF checks that attribute names are matched in any case; the result has them
  // in lower case.
  held = [row(1, { content, images_urls: ['/web/image/1'] })];
  const feed = wallOf();
  await feed.wall.list.restart();
  const complete = '<p><a href="https://server.example/lawyer/ana-3">Ana</a> ';
  const [post] = feed.wall.list.rows();
  expect(post!.content).toBe(`${complete}más<img src="https://server.example/web/image/9"></p>`);
  expect(post!.pictures).toEqual(['https://server.example/web/image/1']);

  // The same post on a partner's wall keeps the link that the feed turned into text.
  const partner = wallOf({ news: 'wall', wall_id: 3 });
  await partner.wall.list.restart();
  expect(partner.wall.list.rows()[0]!.content).toBe(
    `${complete}<a href="https://elsewhere.example">más</a><img src="https://server.example/web/image/9"></p>`,
  );
});

it('only frames of known players show; the others become links', async () => {
  const players = ['https://www.youtube-nocookie.com/embed/1?rel=0', 'https://player.vimeo.com/video/1'];
  // Each comes close to a player or fails in its own way: an unknown host, a player's name at the
  // start of a longer host, a player's host with another path, http in place of https, and the
  // server itself.
  const others = [
    'https://videos.example/embed/1',
    'https://www.youtube.com.videos.example/embed/1',
    'https://www.youtube.com/redirect?q=https://videos.example',
    'http://player.vimeo.com/video/1',
    'https://server.example/x',
  ];
  // The players lose their "https:" here, as in "//player.vimeo.com/video/1", and are expected
  // back with it. The last address is expected in neither `videos` nor `links`.
  const frames = [...players.map((address) => address.slice('https:'.length)), ...others, 'javascript:alert(1)'];
  // The block around each frame has to go with it, so only the paragraph is left of the content.
  const content =
    frames.map((src) => `<div class="media_iframe_video"><i></i><iframe src="${src}"></iframe></div>`).join('') +
    '<p>Hola</p>';
  held = [row(1, { content })];
  const { wall } = wallOf();
  await wall.list.restart();
  const links = others.map((address) => `<p><a href="${address}">${address}</a></p>`).join('');
  expect(wall.list.rows()[0]).toMatchObject({ content: '<p>Hola</p>', videos: players, links });
});

it.each([
  [{ author_id: 7 }, 7],
  [{ image_url: '/web/image/res.partner/123/image_small' }, 123],
  [{}, undefined],
])('the author of a new comment comes from %o', async (reply, id) => {
  fakeServer(() => ({ id: 1, body: '<p>Hola</p>', date: '', author: 'Ana', ...reply }));
  // A reply without `author_id` gives the digits after "res.partner/" in the picture's address,
  // here 123; with neither, the id is undefined.
  expect((await TestBed.inject(getDataWall).sentComment(5, 'Hola')).author).toEqual({ id, name: 'Ana' });
});

it('takes false for no comments and for no answers', async () => {
  const comment = { id: 9, author: { name: 'Eva' }, body: '', date: '', children: false } as const;
  held = [row(2, { messages: false }), row(1, { messages: [comment] })];
  const { wall } = wallOf();
  await wall.list.restart();
  // The first post has no comments; the second has one, whose answers are an empty list.
  expect(wall.list.rows().map(({ messages }) => messages().map(({ children }) => children()))).toEqual([[], [[]]]);
});

it.each([
  [
    '<A HREF="/x">Ana</A>, <a\nhref="/y">Eva</a>',
    '<div name="weblink" HREF="/x">Ana</div>, <div name="weblink"\nhref="/y">Eva</div>',
  ],
  ['<abbr>S. A.</abbr>', '<abbr>S. A.</abbr>'],
  [undefined, ''],
])('links become blocks that a page can find: %s', (html, blocks) => {
  // `<abbr>` also begins with "<a" but has to stay, and a line break after the "a" counts as a
  // space.
  expect(TestBed.inject(getDataWall).remplaseLinkByFuncion(html)).toBe(blocks);
});
