in vec2 uv;
uniform sampler2D source;
uniform sampler2D glow;
uniform float glowStrength;
uniform float brightness;
uniform vec2 texel;
out vec4 picture;

#ifdef SMOOTH
// Finds edges by their brightness, of which green is most, and blurs along them: far, as nearly upright edges have long
// steps, but not so far that something else comes in. Away from edges all looks fall on the pixel itself. There are no
// branches: software drawing would walk through all of them.
vec3 smoothed(vec2 uv)
{
    vec4 light = vec4(texture(source, uv + texel * vec2(-0.5, -0.5)).g, texture(source, uv + texel * vec2(0.5, -0.5)).g,
        texture(source, uv + texel * vec2(-0.5, 0.5)).g, texture(source, uv + texel * vec2(0.5, 0.5)).g);
    vec2 along = vec2((light.z + light.w) - (light.x + light.y), (light.x + light.z) - (light.y + light.w));
    vec2 steep = abs(along);
    along = clamp(along / (min(steep.x, steep.y) + 0.01), -8.0, 8.0) * texel;
    along *= step(0.04 + light.x * 0.08, steep.x + steep.y);
    vec3 near = (texture(source, uv - along * 0.17).rgb + texture(source, uv + along * 0.17).rgb) * 0.5;
    vec3 far = (texture(source, uv - along * 0.5).rgb + texture(source, uv + along * 0.5).rgb) * 0.25 + near * 0.5;
    float least = min(min(light.x, light.y), min(light.z, light.w)), most = max(max(light.x, light.y), max(light.z, light.w));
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
    if (glowStrength > 0.0)
    {
        vec3 added = texture(glow, uv).rgb * glowStrength;
        seen += added * (1.0 - seen);
    }
    seen += seen * (1.0 - seen) * brightness;
    vec2 edge = uv - 0.5;
    picture = vec4(seen * (1.0 - dot(edge, edge) * 0.35), 1.0);
}
