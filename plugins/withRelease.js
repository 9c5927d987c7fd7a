/**
 * Rewrites the app's generated Gradle script, so that a release is signed with a key handed in
 * through Gradle properties. Three pieces of the template are swapped by `edited`, which throws
 * when one is missing, and a check is added at the end.
 */
const { withAppBuildGradle } = require('expo/config-plugins');

const edited = require('./edited');

/**
 * Starts with the words it replaces and leaves its last brace open: the template's own `debug`
 * block and closing brace follow.
 */
const KEY = `signingConfigs {
        release {
            if (project.hasProperty('tarveloKeystore')) {
                storeFile file(tarveloKeystore)
                storePassword tarveloKeystorePassword
                keyAlias tarveloKeyAlias
                keyPassword tarveloKeyPassword
            }
        }`;

const TEMPLATES_KEY = `// Caution! In production, you need to generate your own keystore file.
            // see https://reactnative.dev/docs/signed-apk-android.
            signingConfig signingConfigs.debug`;

/**
 * It throws in `doFirst`, when the task runs, so debug builds still work without a key.
 */
const NO_RELEASE_WITHOUT_KEY = `
tasks.matching { it.name == 'preReleaseBuild' }.configureEach {
    def hasKey = project.hasProperty('tarveloKeystore')
    doFirst {
        if (!hasKey) throw new GradleException('A release needs a key of its own: see "Release it" in the README.')
    }
}
`;

/** A release has the key and the number that are given to Gradle: everybody has the key that the project comes with. */
module.exports = function withRelease(config) {
  return withAppBuildGradle(config, (project) => {
    const { modResults } = project;
    modResults.contents =
      edited(modResults.contents, [
        ['versionCode 1', "versionCode((findProperty('tarveloVersionCode') ?: 1) as Integer)"],
        ['signingConfigs {', KEY],
        [TEMPLATES_KEY, 'signingConfig signingConfigs.release'],
      ]) + NO_RELEASE_WITHOUT_KEY;
    return project;
  });
};
