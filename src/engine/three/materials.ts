/*
 * Builds the shader materials for particles and trails on one shared blend state. A particle's
 * attributes hold only its state at birth, and the vertex shader works out place, size, turn and
 * alpha from the `time` uniform, so moving that uniform moves the particles. Both materials carry
 * the same `sceneAlpha` object, so one write to its value fades them together. Both fragment
 * shaders give out colour multiplied by alpha, as the blend factors expect.
 */
import { CustomBlending, DoubleSide, OneFactor, OneMinusSrcAlphaFactor, ShaderMaterial, Vector4 } from 'three';
import type { ParticleDef } from '../../../world/format/effect';
import type { Picture3D } from './picture';

/** Most values that a curve over a particle's life can have. */
const mostSteps = 16;

/** Alpha of the 2D nodes above the scene that is being drawn. */
export const sceneAlpha = { value: 1 };

/** Drawn in the order of the tree, over what is there, with colours that are multiplied by their alpha already. */
const overlay = {
  transparent: true,
  depthTest: false,
  depthWrite: false,
  side: DoubleSide,
  blending: CustomBlending,
  blendSrc: OneFactor,
  blendDst: OneMinusSrcAlphaFactor,
} as const;

// A particle's whole way follows from its start, so each is written once, at its birth.
const particleVertex = `
attribute vec4 start;
attribute vec4 life;
attribute vec4 tint;
attribute float spin;
uniform float time;
uniform float gravity;
uniform float drag;
uniform float aspect;
uniform vec4 frame;
uniform float sizes[${mostSteps}];
uniform float alphas[${mostSteps}];
uniform vec2 steps;
varying vec2 at;
varying vec4 colour;

float along(float values[${mostSteps}], float count, float part) {
  float place = part * (count - 1.0);
  int step = int(place);
  return mix(values[step], values[min(step + 1, int(count) - 1)], fract(place));
}

void main() {
  float age = time - life.x;
  float part = age / life.y;
  if (part < 0.0 || part >= 1.0) {
    gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
    return;
  }
  // How far it comes with a speed of 1, and with a pull of 1.
  float way = drag > 0.0 ? (1.0 - exp(-drag * age)) / drag : age;
  float fall = drag > 0.0 ? (age - way) / drag : age * age / 2.0;
  vec2 place = start.xy + start.zw * way - vec2(0.0, gravity * fall);
  float size = life.z * along(sizes, steps.x, part);
  float turn = life.w + spin * age;
  vec2 corner = position.xy * vec2(size, size * aspect);
  place += mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * corner;
  at = frame.xy + uv * frame.zw;
  colour = vec4(tint.rgb, tint.a * along(alphas, steps.y, part));
  gl_Position = projectionMatrix * modelViewMatrix * vec4(place, 0.0, 1.0);
}`;

/**
 * `glow` chooses the blending without a second blend state. At 1 the alpha given out is 0, so the
 * factor of what lies behind is 1 - 0 = 1 and the colour is purely added; at 0 the particle covers
 * as usual. `sceneAlpha` scales all four channels, which fades both kinds alike.
 */
const particleFragment = `
uniform sampler2D map;
uniform float glow;
uniform float sceneAlpha;
varying vec2 at;
varying vec4 colour;

void main() {
  vec4 texel = texture2D(map, at) * vec4(colour.rgb * colour.a, colour.a);
  gl_FragColor = vec4(texel.rgb, texel.a * (1.0 - glow)) * sceneAlpha;
}`;

/**
 * The shader's arrays have a fixed length, so short curves are filled up with 0. `along` stops at
 * the last real value and does not blend towards the filling.
 */
function padded(values: number[]): number[] {
  return Array.from({ length: mostSteps }, (_, i) => values[i] ?? 0);
}

/**
 * Curve values are spread evenly over the life: with sizes 1, 3, 0 and three quarters of it gone,
 * the place is 0.75 * 2 = 1.5, halfway between 3 and 0, giving 1.5. Without a curve a single 1
 * holds throughout.
 */
export function particleMaterial(def: ParticleDef, picture: Picture3D): ShaderMaterial {
  // Cut before the lengths go into `steps`, so that the count never points beyond the shader's
  // arrays.
  const sizes = (def.sizeOverLife ?? [1]).slice(0, mostSteps);
  const alphas = (def.alphaOverLife ?? [1]).slice(0, mostSteps);
  return new ShaderMaterial({
    ...overlay,
    vertexShader: particleVertex,
    fragmentShader: particleFragment,
    uniforms: {
      sceneAlpha,
      time: { value: 0 },
      gravity: { value: def.gravity ?? 0 },
      drag: { value: def.drag ?? 0 },
      aspect: { value: picture.aspect },
      frame: { value: picture.frame },
      sizes: { value: padded(sizes) },
      alphas: { value: padded(alphas) },
      steps: { value: [sizes.length, alphas.length] },
      map: { value: picture.texture },
      glow: { value: def.blend === 'add' ? 1 : 0 },
    },
  });
}

const trailVertex = `
attribute vec4 tint;
varying vec2 at;
varying vec4 colour;

void main() {
  at = uv;
  colour = tint;
  // The places of a trail are the scene's, whatever has become of its node.
  gl_Position = projectionMatrix * viewMatrix * vec4(position, 1.0);
}`;

/**
 * With `plain` at 1 the texel becomes white and only the tint shows.
 */
const trailFragment = `
uniform sampler2D map;
uniform vec4 frame;
uniform float plain;
uniform float sceneAlpha;
varying vec2 at;
varying vec4 colour;

void main() {
  vec4 texel = mix(texture2D(map, frame.xy + at * frame.zw), vec4(1.0), plain);
  gl_FragColor = texel * vec4(colour.rgb * colour.a, colour.a) * sceneAlpha;
}`;

/**
 * Without a picture `map` is null and `frame` a mere filler; `plain` at 1 keeps both out of the
 * result.
 */
export function trailMaterial(picture: Picture3D | null): ShaderMaterial {
  return new ShaderMaterial({
    ...overlay,
    vertexShader: trailVertex,
    fragmentShader: trailFragment,
    uniforms: {
      sceneAlpha,
      map: { value: picture?.texture ?? null },
      frame: { value: picture?.frame ?? new Vector4() },
      plain: { value: picture ? 0 : 1 },
    },
  });
}
