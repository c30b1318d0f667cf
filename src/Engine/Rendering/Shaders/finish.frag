in vec2 uv;
uniform sampler2D source;
#ifdef GLOWING
uniform sampler2D glow;
uniform float glowStrength;
uniform float glowWidth; // as a part of its texture's
#endif
uniform float brightness;
uniform vec2 texel;
out vec4 picture;

#ifdef SMOOTH
// A pixel and those left and right of it.
vec3 greensOf(ivec2 pixel)
{
    return vec3(texelFetch(source, pixel - ivec2(1, 0), 0).g, texelFetch(source, pixel, 0).g, texelFetch(source, pixel + ivec2(1, 0), 0).g);
}

// Finds edges by their brightness, of which green is most, and blurs along them: far, as nearly upright edges have long
// steps, but not so far that something else comes in.
vec3 smoothed(vec2 uv)
{
    ivec2 pixel = clamp(ivec2(gl_FragCoord.xy), ivec2(1), textureSize(source, 0) - 2);
    vec3 below = greensOf(pixel - ivec2(0, 1)), beside = greensOf(pixel), above = greensOf(pixel + ivec2(0, 1));
    below += beside;
    above += beside;
    vec4 light = vec4(below.x + below.y, below.y + below.z, above.x + above.y, above.y + above.z) * 0.25;
    float least = min(min(light.x, light.y), min(light.z, light.w)), most = max(max(light.x, light.y), max(light.z, light.w));
#ifdef SMALLER
    // Things thinner than a pixel are hit by some pixels and missed by the next ones, which would be enlarged to dots and dashes.
    if (max(beside.y - most, least - beside.y) > 0.032)
    {
        vec2 aside = texel * 0.31, across = vec2(aside.x, -aside.y);
        return (texture(source, uv - aside).rgb + texture(source, uv + aside).rgb + texture(source, uv - across).rgb + texture(source, uv + across).rgb) * 0.25;
    }
#endif
    vec2 along = vec2((light.z + light.w) - (light.x + light.y), (light.x + light.z) - (light.y + light.w));
    vec2 steep = abs(along);
    if (steep.x + steep.y < 0.04 + light.x * 0.08)
    {
        vec3 seen = texture(source, uv).rgb;
#ifdef SMALLER
        // Enlarging makes it softer.
        seen += clamp(beside.y - dot(light, vec4(0.25)), -0.06, 0.06);
#endif
        return seen;
    }
    along = clamp(along / (min(steep.x, steep.y) + 0.01), -8.0, 8.0) * texel;
    vec3 near = (texture(source, uv + along * 0.17).rgb + texture(source, uv - along * 0.17).rgb) * 0.5;
    vec3 far = (texture(source, uv + along * 0.5).rgb + texture(source, uv - along * 0.5).rgb) * 0.25 + near * 0.5;
    float beyond = abs(far.g - (least + most) * 0.5) - (most - least) * 0.5;
    return mix(far, near, clamp(beyond * 12.0, 0.0, 1.0));
}
#endif

void main()
{
#ifdef SMOOTH
    vec3 seen = smoothed(uv);
#else
    vec3 seen = texture(source, uv).rgb;
#endif
#ifdef GLOWING
    vec3 added = texture(glow, vec2(min(uv.x * glowWidth, glowWidth - 0.5 / float(textureSize(glow, 0).x)), uv.y)).rgb * glowStrength;
    seen += added * (1.0 - seen);
#endif
    seen += seen * (1.0 - seen) * brightness;
    vec2 edge = uv - 0.5;
    picture = vec4(seen * (1.0 - dot(edge, edge) * 0.35), 1.0);
}
