uniform float exposure;

// A screen's colours are so far apart that one sees rings where a white wall slowly gets darker. So each pixel goes on to the next
// colour at another point.
vec3 dithered(vec3 shown, vec2 pixel)
{
    return shown + (fract(52.982919 * fract(dot(pixel, vec2(0.06711056, 0.00583715)))) - 0.5) * (1.0 / 255.0);
}

// A film's response: soft shoulders at both ends, gamma included.
vec4 onScreen(vec3 light, vec2 pixel)
{
    light *= exposure * Brightness;
    vec3 x = max(light - 0.002, 0.0);
    vec3 shown = (x * (6.2 * x + 0.5)) / (x * (6.2 * x + 1.7) + 0.06);
    return vec4(dithered(shown, pixel), clamp((luminance(light) - BloomStart) / BloomRange, 0.0, 1.0));
}

vec4 onScreen(vec3 light) { return onScreen(light, gl_FragCoord.xy); }

// The same where the line is known: to software drawing, a pixel's own line is as much work as a texture.
vec4 onScreen(vec3 light, float line) { return onScreen(light, vec2(gl_FragCoord.x, line * gl_FragCoord.w)); }
