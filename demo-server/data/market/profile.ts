import { ago } from '../../orm/dates.ts';
import type { Random } from '../../random.ts';
import { phone, plain } from '../names.ts';

/** Few are seen by many. */
export function popularity(random: Random) {
  const views = Math.round(12 + 2400 * random.next() ** 3);
  const likes = Math.round((views * random.int(4, 16)) / 100);
  const published = random.int(2, 1600);
  return {
    views, likes, dislikes: Math.round((likes * random.int(0, 12)) / 100),
    date_published: ago({ days: published, hours: random.int(0, 23) }), write_date: ago({ days: random.int(0, Math.min(published, 400)) }),
  };
}

/** How to reach somebody; what is missing, hidden or written in another way differs from one to the next. */
export function contact(random: Random, name: string, linked: 'linked_in' | 'linkedin') {
  const site = plain(name).split('.').filter((word) => word.length > 2).slice(0, 3).join('');
  const social = (network: string, share: number) => random.chance(share) && `https://${network}.example.com/${site}`;
  return {
    phone: random.chance(0.92) && phone(random),
    email: random.chance(0.94) && `contacto@${site}.example.com`,
    website: random.chance(0.75) && `${random.chance(0.6) ? 'https://' : ''}${site}.example.com`,
    facebook: social('social', 0.6), [linked]: social('work', 0.6), instagram: social('pictures', 0.4), twitter: social('short', 0.3),
    visible_phone: random.chance(0.9), visible_email: random.chance(0.9), visible_website: random.chance(0.9), visible_address: random.chance(0.95),
  };
}

/** The picture behind the name, as the website's editor notes it: with its own, with none, or nothing noted at all. */
export function cover(random: Random, id: number): string | false {
  const picture = random.chance(0.1) ? 'none' : `url(/web/image/res.partner/${id}/background_image/1200x400)`;
  return random.chance(0.9) && JSON.stringify({ 'background-image': picture, 'background-color': 'oe_none', opacity: '0.0', resize_class: '' });
}
