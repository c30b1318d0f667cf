in vec2 uv;
uniform sampler2D source;
#ifdef ALL
uniform sampler2D glow;
uniform sampler2D wide;
#endif
out vec4 picture;

// The mean of four places around this one, so many of the picture's pixels away.
vec4 around(sampler2D seen, float away)
{
    vec2 aside = away / vec2(textureSize(seen, 0));
    vec2 across = vec2(-aside.x, aside.y);
    return (texture(seen, uv - aside) + texture(seen, uv - across) + texture(seen, uv + across) + texture(seen, uv + aside)) * 0.25;
}

void main()
{
#ifdef FIRST
    // What was brighter than the screen can show.
    vec2 aside = 1.0 / vec2(textureSize(source, 0));
    vec2 across = vec2(-aside.x, aside.y);
    vec4 a = texture(source, uv - aside), b = texture(source, uv - across), c = texture(source, uv + across), d = texture(source, uv + aside);
    picture = vec4(a.rgb * a.a + b.rgb * b.a + c.rgb * c.a + d.rgb * d.a, 1.0);
#elif defined(ALL)
    picture = around(source, 0.5) + around(glow, 0.5) + around(wide, 0.5);
#else
    picture = around(source, 1.0);
#endif
}
