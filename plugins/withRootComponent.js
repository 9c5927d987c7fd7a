const { withMainActivity } = require('expo/config-plugins');

const GENERATED_NAME = 'getMainComponentName(): String = "main"';

/** Android shows the root component under the app's own name, not the generated project's "main". */
module.exports = function withRootComponent(config) {
  return withMainActivity(config, (project) => {
    const { contents } = project.modResults;
    if (!contents.includes(GENERATED_NAME))
      throw new Error('MainActivity names its root component in a new way.');
    project.modResults.contents = contents.replace(
      GENERATED_NAME,
      `getMainComponentName(): String = "${config.name}"`,
    );
    return project;
  });
};
