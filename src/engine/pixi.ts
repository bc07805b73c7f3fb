// The one door to pixi.js: in Node.js it wants a navigator before it is loaded.
import './host/globals';

export * from 'pixi.js';
