/*
 * Starts the app and registers the follow-up task under the name ZorvFollowUp.
 */
import 'expo';

import { App } from '@/app/App';
import { APP_NAME } from '@/app/windowTitle';
import { followUpTask } from '@/notifications/followUpTask';
import { startApp } from '@/platform/startApp';

startApp(APP_NAME, () => App, { ZorvFollowUp: () => followUpTask });
