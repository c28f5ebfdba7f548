/*
 * Composes pictures for records from their model, id, field and a few of their values, and sends
 * them as SVG, or gives them as base64 PNG where they serve as the value of a field. The generator
 * is seeded with model and id alone, so chance falls out the same each time and the different
 * fields of a record share one shade. QR codes go their own way and encode the address of the
 * record.
 */
import type { Reply } from '../http/reply.ts';
import type { Env } from '../orm/env.ts';
import { Random } from '../random.ts';
import { cover, facade, festival, TONES } from './covers.ts';
import { emblem, SIGNS } from './emblems.ts';
import { png } from './png.ts';
import { NOBODY, portrait } from './portraits.ts';
import { qrPicture } from './qr.ts';
import { postPicture } from './scenes.ts';
import { box, type Picture, svg } from './shapes.ts';

const flag = (random: Random): Picture => {
  const [ground, middle, last] = random.some(['#1c2540', '#6b3b45', '#2c6e4f', '#c69848', '#2f5d86', '#ffffff'], 3) as [
    string,
    string,
    string,
  ];
  return { ground, shapes: [box(middle, -9, 0.34, 9, 0.67), box(last, -9, 0.67, 9, 9)] };
};

/** A picture for a record that was never given one: always the same, and such as fits it. */
function scene(env: Env, model: string, id: number, field: string): Picture {
  const random = new Random(`${model} ${id}`);
  // One index serves TONES and SIGNS alike, so SIGNS must have at least as many entries as TONES.
  const shade = random.int(0, TONES.length - 1);
  const about = <T = string | false>(name: string) => env.get<T>(model, id, name);
  const name = about('display_name') || '';
  // Checked before the model, so that a wide field gets a wide scene whatever the record is.
  if (field.includes('banner')) return festival(random, TONES[shade]!);
  if (field.includes('background')) return cover(random, TONES[shade]!);
  switch (model) {
    case 'res.partner': {
      if (about<boolean>('is_company'))
        return emblem(random, name, about<'law_firm' | false>('law_firm_type') || 'law_firm', SIGNS[shade]!);
      const [sex, born] = [about('sex'), about('birth_date')];
      // Without a sex on record, a first word ending in a, as in Lucía, counts as a woman's name.
      // Age is the difference of the years alone, and 40 without a date of birth.
      return portrait(
        random,
        sex ? sex === 'f' : /^\S+a(\s|$)/i.test(about('name') || ''),
        born ? new Date().getFullYear() - Number(born.slice(0, 4)) : 40,
      );
    }
    case 'res.company':
    case 'sponsor.ad':
      return emblem(random, name, 'law_firm', SIGNS[shade]!);
    case 'res.partner.office':
      return facade(random, TONES[shade]!);
    case 'res.country':
      return flag(random);
    case 'event.event':
      return festival(random, TONES[shade]!);
    case 'ir.attachment':
      return postPicture(random, name);
    case 'kexa.specialization':
      // Both icons show the same motif, as seed and name are the same; only the colours differ.
      return emblem(random, name, 'law_firm', field === 'hover_icon' ? ['#1c2540', '#e6cf9b'] : ['#eceef3', '#1c2540']);
    default:
      return emblem(random, name, 'service', [SIGNS[3]![0], TONES[shade]![1]]);
  }
}

const image = (picture: Picture, width: number, height: number): Reply => ({
  headers: { 'Content-Type': 'image/svg+xml' },
  body: svg(picture, width, height),
});

/** A size of 0 is left to the picture: wide for banners and covers, else as long as it is high. */
export function drawn(env: Env, model: string, id: number, field: string, width: number, height: number): Reply {
  if (field === 'qr_code')
    return { headers: { 'Content-Type': 'image/png' }, body: qrPicture(link(env, model, id), width || height) };
  if (model === 'res.users') return drawn(env, 'res.partner', env.get(model, id, 'partner_id'), field, width, height);
  const ratio = /banner|background/.test(field) ? 2.5 : model === 'ir.attachment' ? 1.6 : 1;
  // A banner asked for with height 100 alone becomes 250 wide, one with width 500 alone 200 high,
  // and one with neither 640 by 256.
  const wide = width || Math.round(height * ratio) || 256 * ratio;
  return image(scene(env, model, id, field), wide, height || Math.round(wide / ratio));
}

/** What stands for a picture that was taken away. */
export const placeholder = (width: number, height: number) =>
  image(NOBODY, width || height || 256, height || width || 256);

const kept = new Map<string, string>();

/** For a picture field: what it reads as until somebody stores a picture. */
export const drawnImage = (model: string) => (env: Env, id: number) => {
  const picture = scene(env, model, id, 'image');
  // The key is the picture itself, not the record: equal pictures share one PNG, and a record
  // whose picture changes gets a new one without any clearing.
  const key = JSON.stringify(picture);
  const data = kept.get(key) ?? png(picture, 96).toString('base64');
  kept.set(key, data);
  return data;
};

/** The address that leads to a record, on the website and in the app. */
const link = (env: Env, model: string, id: number) =>
  env.world.url + (env.get<string | false>(model, id, 'website_url') || `/partners/${id}`);

export const qrImage = (model: string) => (env: Env, id: number) => qrPicture(link(env, model, id)).toString('base64');
