import { ago } from '../../orm/dates.ts';
import type { Random } from '../../random.ts';
import { phone, plain } from '../names.ts';

/** Few are seen by many. */
export function popularity(random: Random, least = 12) {
  const views = Math.round(least + (2400 - least) * random.next() ** 3);
  const likes = Math.round((views * random.int(4, 16)) / 100);
  const published = random.int(2, 1600);
  return {
    views,
    likes,
    dislikes: Math.round((likes * random.int(0, 12)) / 100),
    date_published: ago({ days: published, hours: random.int(0, 23) }),
    write_date: ago({ days: random.int(0, Math.min(published, 400)) }),
  };
}

/** What is missing, hidden or written in another way differs from one to the next; those whom many see leave little out. */
export const chances = (random: Random, views: number) => (share: number) => random.chance(views > 1000 ? 1 : share);

export function contact(
  random: Random,
  has: (share: number) => boolean,
  name: string,
  linked: 'linked_in' | 'linkedin',
) {
  const site = plain(name)
    .split('.')
    .filter((word) => word.length > 2)
    .slice(0, 3)
    .join('');
  const social = (network: string, share: number) => has(share) && `https://${network}.example.com/${site}`;
  return {
    phone: has(0.92) && phone(random),
    email: has(0.94) && `contacto@${site}.example.com`,
    website: has(0.75) && `${random.chance(0.6) ? 'https://' : ''}${site}.example.com`,
    facebook: social('social', 0.6),
    [linked]: social('work', 0.6),
    instagram: social('pictures', 0.4),
    twitter: random.chance(0.3) && `https://short.example.com/${site}`,
    visible_phone: has(0.9),
    visible_email: has(0.9),
    visible_website: has(0.9),
    visible_address: has(0.95),
  };
}

/** The picture behind the name, as the website's editor notes it: with its own, with none, or nothing noted at all. */
export function cover(has: (share: number) => boolean, id: number): string | false {
  const picture = has(0.9) ? `url(/web/image/res.partner/${id}/background_image/1200x400)` : 'none';
  return (
    has(0.9) &&
    JSON.stringify({ 'background-image': picture, 'background-color': 'oe_none', opacity: '0.0', resize_class: '' })
  );
}
