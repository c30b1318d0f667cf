in vec2 uv;
uniform sampler2D source;
uniform sampler2D glow;
uniform float glowStrength;
out vec4 picture;

void main()
{
    vec3 seen = texture(source, uv).rgb;
    if (glowStrength > 0.0)
    {
        vec3 added = texture(glow, uv).rgb * glowStrength;
        seen += added * (1.0 - seen * 0.6);
    }
    vec2 edge = uv - 0.5;
    picture = vec4(seen * (1.0 - dot(edge, edge) * 0.35), 1.0);
}
