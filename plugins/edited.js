/** A generated source with some of its parts written anew; one that is no longer there must not be passed over. */
module.exports = function edited(source, changes) {
  return changes.reduce((text, [part, instead]) => {
    if (!text.includes(part))
      throw new Error(`The generated Android project is a new one: it lacks “${part}”.`);
    return text.replace(part, () => instead);
  }, source);
};
