in vec2 uv;
uniform sampler2D source;
uniform sampler2D glow;
uniform float glowStrength;
uniform vec2 texel;
out vec4 picture;

#ifdef SMOOTH
// Finds edges by their brightness, of which green is most, and blurs along them.
vec3 smoothed(vec2 uv)
{
    vec4 light = vec4(texture(source, uv + texel * vec2(-0.5, -0.5)).g, texture(source, uv + texel * vec2(0.5, -0.5)).g,
        texture(source, uv + texel * vec2(-0.5, 0.5)).g, texture(source, uv + texel * vec2(0.5, 0.5)).g);
    vec3 here = texture(source, uv).rgb;
    vec2 along = vec2((light.z + light.w) - (light.x + light.y), (light.x + light.z) - (light.y + light.w));
    vec2 steep = abs(along);
    if (steep.x + steep.y > 0.05 + here.g * 0.1)
    {
        along = clamp(along / (min(steep.x, steep.y) + 0.02), -6.0, 6.0) * texel;
        vec3 near = (texture(source, uv - along * 0.17).rgb + texture(source, uv + along * 0.17).rgb) * 0.5;
        vec3 wide = near * 0.5 + (texture(source, uv - along * 0.5).rgb + texture(source, uv + along * 0.5).rgb) * 0.25;
        float most = max(max(light.x, light.y), max(light.z, light.w));
        float least = min(min(light.x, light.y), min(light.z, light.w));
        here = wide.g < least || wide.g > most ? near : wide;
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
