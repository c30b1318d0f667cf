// Colours are worked with as amounts of light and written as a screen shows them. What is brighter than the
// screen can show is kept in the picture's alpha, for the bloom.
const float BloomStart = 1.2;
const float BloomRange = 8.0;

// What the light map calls 1 is shown this much brighter; glowing things are given as they appear.
const float Brightness = 2.2;

float luminance(vec3 light) { return dot(light, vec3(0.3, 0.6, 0.1)); }
