import type { PushNotificationSchema } from '@capacitor/push-notifications';
import { NotHere, onPhone } from './platform';

/** The systems whose key file for push messages the phone build had. */
declare const ORVANE_PUSH_SYSTEMS: string[] | undefined;

export interface PushMessage {
  title: string;
  body: string;
  data: Record<string, unknown>;
}

export interface PushHandlers {
  /** The device's token, and each later one that replaces it. */
  token(token: string): void;
  /** A message that arrives while the app is open, or by whose notice it was opened. */
  message(message: PushMessage): void;
}

export async function hasPush(): Promise<boolean> {
  const systems = typeof ORVANE_PUSH_SYSTEMS === 'undefined' ? [] : ORVANE_PUSH_SYSTEMS;
  return onPhone() && systems.includes((await import('@capacitor/core')).Capacitor.getPlatform());
}

export async function startPush(on: PushHandlers): Promise<void> {
  if (!(await hasPush())) throw new NotHere(); // asked for a token without its key file, Android ends the app
  const { PushNotifications } = await import('@capacitor/push-notifications');
  await PushNotifications.addListener('registration', ({ value }) => on.token(value));
  await PushNotifications.addListener('registrationError', ({ error }) => console.warn('push token:', error));
  await PushNotifications.addListener('pushNotificationReceived', (notice) => on.message(messageOf(notice)));
  await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
    on.message(messageOf(notification)),
  );
  // Only who has not answered yet is asked. Refused, notices stay hidden but an open app still gets its messages.
  const { receive } = await PushNotifications.checkPermissions();
  if (receive === 'prompt') await PushNotifications.requestPermissions();
  await PushNotifications.register();
}

/** A tapped notice carries its texts among the data on some phones. */
function messageOf({ title, body, data }: PushNotificationSchema): PushMessage {
  const fields = (data ?? {}) as Record<string, unknown> & { title?: string; body?: string };
  return { title: title ?? fields.title ?? '', body: body ?? fields.body ?? '', data: fields };
}
