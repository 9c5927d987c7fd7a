module.exports = (api) => {
  // Metro asks for the React Compiler itself; tests must run the same compiled components.
  const isTest = api.env('test');
  return {
    presets: ['babel-preset-expo'],
    plugins: isTest ? ['babel-plugin-react-compiler'] : [],
  };
};
