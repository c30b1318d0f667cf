// Colours are worked with as amounts of light and written as a screen shows them. What is brighter than the
// screen can show is kept in the picture's alpha, for the bloom.
const float BloomStart = 1.2;
const float BloomRange = 8.0;

// What the light map calls 1 is shown this much brighter; glowing things are given as they appear.
const float Brightness = 2.2;

uniform float exposure;

float luminance(vec3 light) { return dot(light, vec3(0.3, 0.6, 0.1)); }

// A film's response: soft shoulders at both ends, gamma included.
vec4 onScreen(vec3 light)
{
    light *= exposure * Brightness;
    vec3 x = max(light - 0.002, 0.0);
    vec3 shown = (x * (6.2 * x + 0.5)) / (x * (6.2 * x + 1.7) + 0.06);
    return vec4(shown, clamp((luminance(light) - BloomStart) / BloomRange, 0.0, 1.0));
}
