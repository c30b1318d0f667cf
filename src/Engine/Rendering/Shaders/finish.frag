in vec2 uv;
uniform sampler2D source;
uniform sampler2D glow;
uniform float glowStrength;
uniform vec2 texel;
out vec4 picture;

#ifdef SMOOTH
// Finds edges by their brightness and blurs along them.
vec3 smoothed(vec2 uv)
{
    vec3 a = texture(source, uv + texel * vec2(-0.5, -0.5)).rgb;
    vec3 b = texture(source, uv + texel * vec2(0.5, -0.5)).rgb;
    vec3 c = texture(source, uv + texel * vec2(-0.5, 0.5)).rgb;
    vec3 d = texture(source, uv + texel * vec2(0.5, 0.5)).rgb;
    vec4 light = vec4(luminance(a), luminance(b), luminance(c), luminance(d));
    float most = max(max(light.x, light.y), max(light.z, light.w));
    float least = min(min(light.x, light.y), min(light.z, light.w));
    vec3 here = texture(source, uv).rgb;
    if (most - least > max(0.03, most * 0.1))
    {
        vec2 along = vec2((light.z + light.w) - (light.x + light.y), (light.x + light.z) - (light.y + light.w));
        float steep = min(abs(along.x), abs(along.y)) + 0.02;
        along = clamp(along / steep, -6.0, 6.0) * texel;
        vec3 near = (texture(source, uv - along * 0.17).rgb + texture(source, uv + along * 0.17).rgb) * 0.5;
        vec3 wide = near * 0.5 + (texture(source, uv - along * 0.5).rgb + texture(source, uv + along * 0.5).rgb) * 0.25;
        float there = luminance(wide);
        here = there < least || there > most ? near : wide;
    }
    return here;
}
#endif

void main()
{
#ifdef SMOOTH
    vec3 seen = smoothed(uv);
#else
    vec3 seen = texture(source, uv).rgb;
#endif
    if (glowStrength > 0.0)
    {
        vec3 added = texture(glow, uv).rgb * glowStrength;
        seen += added * (1.0 - seen);
    }
    vec2 edge = uv - 0.5;
    picture = vec4(seen * (1.0 - dot(edge, edge) * 0.35), 1.0);
}
