export const POST_PROCESS_VERTEX_SHADER = `
in vec2 aPosition;
in vec2 aUV;

out highp vec2 vUV;
out vec4 vColor;

uniform mat3 uProjectionMatrix;
uniform mat3 uWorldTransformMatrix;
uniform mat3 uTransformMatrix;
uniform vec4 uColor;
uniform vec4 uWorldColorAlpha;

void main() {
  vec3 position = uProjectionMatrix * uWorldTransformMatrix * uTransformMatrix * vec3(aPosition, 1.0);
  gl_Position = vec4(position.xy, 0.0, 1.0);
  vUV = aUV;
  vColor = uColor * uWorldColorAlpha;
}
`;

/** For a world that is neither graded nor lit: the same picture for a third of the work. */
export const WORLD_COPY_FRAGMENT_SHADER = `
in highp vec2 vUV;
in vec4 vColor;

out vec4 finalColor;

uniform sampler2D uWorldTexture;

void main() {
  finalColor = texture(uWorldTexture, vUV) * vColor;
}
`;

export const POST_PROCESS_FRAGMENT_SHADER = `
in highp vec2 vUV;
in vec4 vColor;

out vec4 finalColor;

uniform sampler2D uWorldTexture;
uniform sampler2D uFigureTexture;
uniform sampler2D uLightTexture;
uniform float uSaturation;
uniform float uBrightness;
uniform float uContrast;
uniform vec3 uColorBalance;
uniform vec3 uOverlayColor;
uniform float uOverlayAlpha;
uniform float uVignetteAlpha;
uniform float uNightStrength;
uniform float uFigureColors;
uniform float uLightCancelStrength;
uniform float uLightGlowStrength;
uniform float uLightWarmth;

const vec3 LUMINANCE = vec3(0.2126, 0.7152, 0.0722);

vec3 applyNightGrade(vec3 source) {
  float luminance = dot(source, LUMINANCE);
  vec3 contrasted = (mix(vec3(luminance), source, uSaturation) - 0.5) * uContrast + 0.5;
  vec3 graded = clamp(contrasted * uBrightness * uColorBalance, 0.0, 1.0);

  vec3 moonlit = luminance * vec3(0.20, 0.27, 0.52) + graded * vec3(0.34, 0.42, 0.72);
  float shadowWeight = (1.0 - smoothstep(0.08, 0.58, luminance)) * uNightStrength;
  float midToneWeight = smoothstep(0.10, 0.55, luminance) * (1.0 - smoothstep(0.62, 0.92, luminance));
  graded = mix(graded, moonlit, 0.20 * uNightStrength + 0.16 * shadowWeight);
  graded = mix(graded, graded * vec3(0.78, 0.86, 1.10), midToneWeight * uNightStrength * 0.18);
  return clamp(graded, 0.0, 1.0);
}

float readLightMask(vec4 light) {
  float raw = max(max(light.r, light.g), max(light.b, light.a));
  return clamp(pow(smoothstep(0.08, 0.86, raw), 1.35) * uLightCancelStrength, 0.0, 0.86);
}

float computeVignette(float mask) {
  vec2 offset = abs(vUV - 0.5);
  float edge = smoothstep(0.24, 0.74, length(vec2(offset.x * 1.34, offset.y)));
  return edge * uVignetteAlpha * (1.0 - 0.55 * mask);
}

void main() {
  vec4 world = texture(uWorldTexture, vUV);
  vec4 light = texture(uLightTexture, vUV);
  vec3 source = world.a > 0.0 ? world.rgb / world.a : world.rgb;
  float mask = readLightMask(light);

  vec3 graded = applyNightGrade(source);
  graded = mix(graded, uOverlayColor, uOverlayAlpha * (1.0 - 0.62 * mask));
  graded *= 1.0 - computeVignette(mask);

  // Lamps bring the colours of the day back, a little warmer.
  vec3 tint = mix(vec3(1.0), vec3(1.13, 1.05, 0.86), uLightWarmth);
  vec3 warm = clamp(source * tint + vec3(0.035, 0.020, 0.0) * uLightWarmth, 0.0, 1.0);
  vec3 color = mix(graded, warm, mask * (0.70 + 0.12 * uNightStrength));
  // Figures stand out of the night as if the moon shone on them alone.
  float figure = texture(uFigureTexture, vUV).r * uFigureColors;
  color = mix(color, source * mix(vec3(1.0), vec3(0.94, 0.97, 1.04), uNightStrength), figure);
  color += light.rgb * smoothstep(0.18, 0.92, mask) * uLightGlowStrength * (0.16 + 0.54 * uNightStrength);

  finalColor = vec4(clamp(color, 0.0, 1.0) * world.a, world.a) * vColor;
}
`;
