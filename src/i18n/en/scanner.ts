export const scanner = {};
