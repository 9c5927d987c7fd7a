const { withAndroidManifest } = require('expo/config-plugins');

/** What else Android would start the screen anew for, and with it lose the form that is being filled in. */
const CHANGES_IN_PLACE = [
  'navigation',
  'touchscreen',
  'fontScale',
  'fontWeightAdjustment',
  'density',
  'colorMode',
  'locale',
  'layoutDirection',
  'mcc',
  'mnc',
];

/** A tablet without these does everything but scan and listen; a store hides the app from it unless told so. */
const OPTIONAL_FEATURES = ['camera', 'camera.autofocus', 'microphone', 'bluetooth'].map(
  (name) => `android.hardware.${name}`,
);

/** Up to Android 11 printing needs another permission than later. */
const OLD_BLUETOOTH = {
  'android:name': 'android.permission.BLUETOOTH',
  'android:maxSdkVersion': '30',
};

const named = (name) => (element) => element.$['android:name'] === name;

/** The parts of Android's manifest that the app's configuration has no names for. */
module.exports = function withManifest(config) {
  return withAndroidManifest(config, (project) => {
    const { manifest } = project.modResults;
    const activity = manifest.application[0].activity.find(named('.MainActivity'));
    const changes = new Set(activity.$['android:configChanges'].split('|'));
    CHANGES_IN_PLACE.forEach((change) => changes.add(change));
    activity.$['android:configChanges'] = [...changes].join('|');

    const features = (manifest['uses-feature'] ??= []);
    for (const name of OPTIONAL_FEATURES)
      if (!features.some(named(name)))
        features.push({ $: { 'android:name': name, 'android:required': 'false' } });

    const permissions = (manifest['uses-permission'] ??= []);
    if (!permissions.some(named(OLD_BLUETOOTH['android:name']))) permissions.push({ $: OLD_BLUETOOTH });
    return project;
  });
};
