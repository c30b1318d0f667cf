in vec2 uv;
uniform sampler2D source;
uniform vec2 texel;
out vec4 picture;

void main()
{
    vec4 a = texture(source, uv + texel * vec2(-1.0, -1.0));
    vec4 b = texture(source, uv + texel * vec2(1.0, -1.0));
    vec4 c = texture(source, uv + texel * vec2(-1.0, 1.0));
    vec4 d = texture(source, uv + texel * vec2(1.0, 1.0));
#ifdef FIRST
    // What was brighter than the screen can show.
    picture = vec4((a.rgb * a.a + b.rgb * b.a + c.rgb * c.a + d.rgb * d.a), 1.0);
#else
    picture = (a + b + c + d) * 0.25;
#endif
}
