in vec2 uv;
uniform sampler2D source;
#ifdef ALL
uniform vec4 parts[3]; // where the wide ones lie on the source, and how large they are
#endif
uniform int looks;
out vec4 picture;

void main()
{
    vec2 pixel = 1.0 / vec2(textureSize(source, 0));
#ifdef FIRST
    // What was brighter than the screen can show.
    vec2 across = vec2(-pixel.x, pixel.y);
    vec4 a = texture(source, uv - pixel), b = texture(source, uv - across), c = texture(source, uv + across), d = texture(source, uv + pixel);
    picture = vec4(a.rgb * a.a + b.rgb * b.a + c.rgb * c.a + d.rgb * d.a, 1.0);
#elif defined(ALL)
    picture = vec4(0.0);
    for (int i = 0; i < 12; i++)
    {
        // The mean of the four pixels around each, but none of the next part.
        vec4 part = parts[i / 4];
        vec2 place = part.xy + uv * part.zw + (vec2(i & 1, (i >> 1) & 1) - 0.5) * pixel;
        picture += texture(source, clamp(place, part.xy + pixel * 0.5, part.xy + part.zw - pixel * 0.5)) * 0.25;
    }
#else
    // So many looks in each direction, each at four pixels. They weigh less towards the edge, and the same in the middle third.
    float most = float(looks + 1) / 3.0;
    picture = vec4(0.0);
    for (int y = 0; y < looks; y++)
    {
        for (int x = 0; x < looks; x++)
        {
            vec2 place = vec2(x, y), weight = min(min(place + 1.0, float(looks) - place), most);
            picture += texture(source, uv + (place * 2.0 - float(looks - 1)) * pixel) * weight.x * weight.y;
        }
    }
    picture /= 4.0 * most * most * most * most;
#endif
}
