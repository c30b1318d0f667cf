in vec2 uv;
uniform sampler2D source; // depths
uniform vec4 lens; // half the width and height of the view a metre away, and its nearest and furthest place
out vec4 picture;

const float Reach = 0.7; // metres
const float FurthestAway = 18.0;

float distanceAt(vec2 at)
{
    float depth = texture(source, at).r * 2.0 - 1.0;
    return 2.0 * lens.z * lens.w / (lens.w + lens.z - depth * (lens.w - lens.z));
}

#ifdef FIND
vec3 placeAt(vec2 at)
{
    // Depths are known for the middles of pixels; on a slope a step aside already makes a difference.
    vec2 size = vec2(textureSize(source, 0));
    at = (floor(clamp(at, 0.0, 0.9999) * size) + 0.5) / size;
    return vec3((at * 2.0 - 1.0) * lens.xy, 1.0) * distanceAt(at);
}

void main()
{
    // Each pixel stands for four of the depths. Its own middle lies between them.
    vec2 pixel = 1.0 / vec2(textureSize(source, 0));
    vec2 middle = (floor(gl_FragCoord.xy) * 2.0 + 0.5) * pixel;
    vec3 here = placeAt(middle);
    if (here.z > FurthestAway)
    {
        picture = vec4(1.0);
        return;
    }
    // The surface's own plane, from the neighbours that are nearest to it: the others lie behind an edge.
    vec3 right = placeAt(middle + vec2(pixel.x, 0.0)) - here, left = here - placeAt(middle - vec2(pixel.x, 0.0));
    vec3 above = placeAt(middle + vec2(0.0, pixel.y)) - here, below = here - placeAt(middle - vec2(0.0, pixel.y));
    vec3 across = abs(right.z) < abs(left.z) ? right : left;
    vec3 up = abs(above.z) < abs(below.z) ? above : below;
    vec3 normal = normalize(cross(up, across));

    // Places on a spiral around it, turned differently for each pixel of a block of four by four.
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    float own = float((cell.x * 4 + cell.y * 7 + (cell.x ^ cell.y) * 2) & 15) / 16.0;
    vec2 reach = min(Reach / (here.z * 2.0), 0.12) / lens.xy;
    float shut = 0.0;
    for (int i = 0; i < 12; i++)
    {
        float part = (float(i) + own) / 12.0;
        float angle = own * 6.2832 + float(i) * 2.4;
        vec3 way = placeAt(middle + vec2(cos(angle), sin(angle)) * reach * part) - here;
        float square = dot(way, way);
        float near = max(1.0 - square / (Reach * Reach), 0.0);
        shut += near * max(dot(way, normal) - 0.015 - here.z * 0.002, 0.0) * inversesqrt(square + 0.0001);
    }
    float fade = clamp((FurthestAway - here.z) / 6.0, 0.0, 1.0);
    picture = vec4(vec3(1.0 - min(shut / 12.0 * 1.7, 0.75) * fade), 1.0);
}
#else
uniform sampler2D glow; // what was found
uniform vec2 texel;

// The mean of a block of four by four, without what belongs to other distances.
void main()
{
    float here = distanceAt(uv);
    float sum = 0.0, weights = 0.0001;
    for (int x = 0; x < 4; x++)
    {
        for (int y = 0; y < 4; y++)
        {
            vec2 at = uv + (vec2(x, y) - 1.5) * texel;
            float weight = max(0.001, 1.0 - abs(distanceAt(at) - here) / (here * 0.04));
            sum += texture(glow, at).r * weight;
            weights += weight;
        }
    }
    picture = vec4(vec3(sum / weights), 1.0);
}
#endif
