import 'expo';

import { App } from '@/app/App';
import { manifest } from '@/app/manifest';
import { followUpTask } from '@/notifications/followUpTask';
import { startApp } from '@/platform/startApp';

startApp(manifest.name, () => App, { ZorvFollowUp: () => followUpTask });
