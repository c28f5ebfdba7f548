import { paragraph } from '../areas/contact.ts';
import { ago } from '../orm/dates.ts';
import type { Env } from '../orm/env.ts';
import type { Seed } from '../seed.ts';
import type { Kind } from './market/firms.ts';
import { POSTS, REASONS, SERVICES } from './market/posts.ts';

const POST = 'wall.news';
/** Clients write in their own names, in the order of their posts. */
const CLIENTS = ['valentina.zambrano', 'gabriela.molina', 'ines.villacis', 'cliente', 'joaquin.espinosa'];
const ENGLISH = /^(we|our|small|moving)\b/i;

const personOf = (env: Env, name: string) => env.ref(`partner.${name}@example.com`);

/** Those who run a firm, by kind and language: the best known first. */
function writers(env: Env, kind: Kind, lang: string): number[] {
  const firms = env.search(
    'res.partner',
    [
      ['law_firm_type', '=', kind],
      ['lang', '=', lang],
      ['law_firm_admin_partner', '!=', false],
    ],
    { order: 'views desc' },
  );
  return firms.map((firm) => env.get<number>('res.partner', firm, 'law_firm_admin_partner'));
}

export default ((env, random) => {
  for (const name of REASONS) env.create('denounce.reason', { name });
  for (const name of SERVICES) env.create('product.category', { name, is_legal_service: true });
  const everybody = [
    ...CLIENTS.map((name) => personOf(env, name)),
    ...env.search('res.partner', [['lawyer', '=', true]], { order: 'views desc', limit: 30 }),
  ];
  const [cliente, lucia] = ['cliente', 'lucia'].map((name) => personOf(env, name));
  const turn = new Map<string, number>();

  POSTS.forEach(([by, text, comments = [], pictures = []], index) => {
    const lang = ENGLISH.test(text) ? 'en_US' : 'es_ES';
    const candidates = by === 'client' ? CLIENTS.map((name) => personOf(env, name)) : writers(env, by, lang);
    const key = `${by} ${lang}`;
    turn.set(key, (turn.get(key) ?? 0) + 1);
    const author = candidates[(turn.get(key)! - 1) % candidates.length]!;
    const minutes = Math.round(110 + index ** 1.7 * 75);
    const likes = Math.round((60 / (1 + index / 12)) * (0.3 + random.next()));
    const id = env.create(POST, {
      author_id: author,
      content: text.includes('<') ? `<p>${text}</p>` : paragraph(text),
      date: ago({ minutes }),
      website_published: true,
      likes,
      dislikes: random.pick([0, 0, 0, 1, 1, 2]),
      attachments: pictures.map((name) => [
        0,
        0,
        { name: `${name}.jpg`, mimetype: 'image/jpeg', type: 'binary', res_model: POST },
      ]),
    });
    for (const partner_id of [cliente, lucia])
      if (likes > 3 && partner_id !== author && random.chance(0.3))
        env.create('social.vote', { model: POST, res_id: id, partner_id, type: 'like' });

    const others = random.some(
      everybody.filter((person) => person !== author),
      comments.length,
    );
    const parents: number[] = [];
    let asking: number | undefined;
    comments.forEach((comment, place) => {
      const level = /^>*/.exec(comment)![0].length;
      if (!level) asking = others[place];
      const author_id = level === 1 ? author : asking;
      parents[level] = env.create('mail.message', {
        model: POST,
        res_id: id,
        author_id,
        parent_id: level ? parents[level - 1] : false,
        body: paragraph(comment.slice(level)),
        message_type: 'comment',
        subtype_id: env.ref('mail.mt_comment'),
        date: ago({ minutes: minutes * (0.85 - (0.7 * place) / comments.length) }),
      });
    });
  });
}) satisfies Seed;
