in vec2 uv;
uniform sampler2D glow; // what is bright, with the wide ones beside it
#ifdef NEAR
uniform sampler2D source;
uniform vec4 parts[3]; // where the wide ones lie, and how large they are
#else
uniform int looks;
uniform float width; // of what was bright, as a part of the whole
#endif
layout(location = 0) out vec4 picture;
layout(location = 1) out vec4 bright;

void main()
{
    vec2 pixel = 1.0 / vec2(textureSize(glow, 0));
#ifdef NEAR
    // What was brighter than the screen can show.
    vec2 aside = 1.0 / vec2(textureSize(source, 0)), across = vec2(-aside.x, aside.y);
    vec4 a = texture(source, uv - aside), b = texture(source, uv - across), c = texture(source, uv + across), d = texture(source, uv + aside);
    bright = vec4(min(a.rgb * a.a + b.rgb * b.a + c.rgb * c.a + d.rgb * d.a, 1.0), 1.0);
    picture = bright;
    for (int i = 0; i < 12; i++)
    {
        // The mean of the four pixels around each, but none of the next part.
        vec4 part = parts[i / 4];
        vec2 place = part.xy + uv * part.zw + (vec2(i & 1, (i >> 1) & 1) - 0.5) * pixel;
        picture += texture(glow, clamp(place, part.xy + pixel * 0.5, part.xy + part.zw - pixel * 0.5)) * 0.25;
    }
#else
    // So many looks in each direction, each at four pixels. They weigh less towards the edge, and the same in the middle third.
    float most = float(looks + 1) / 3.0;
    bright = vec4(0.0);
    for (int y = 0; y < looks; y++)
    {
        for (int x = 0; x < looks; x++)
        {
            vec2 place = vec2(x, y), weight = min(min(place + 1.0, float(looks) - place), most);
            place = vec2(uv.x * width, uv.y) + (place * 2.0 - float(looks - 1)) * pixel;
            bright += texture(glow, vec2(min(place.x, width - pixel.x * 0.5), place.y)) * weight.x * weight.y;
        }
    }
    bright /= 4.0 * most * most * most * most;
    picture = bright;
#endif
}
