in vec2 uv;
uniform sampler2D source;
#ifdef GLOWING
uniform sampler2D glow;
uniform float glowStrength;
uniform float glowWidth; // as a part of its texture's
#endif
uniform float brightness;
out vec4 picture;

#ifdef SMOOTH
// How far along an edge its next step is looked for, in pixels.
const int Reach = 8;

float greenAt(ivec2 pixel) { return texelFetch(source, clamp(pixel, ivec2(0), textureSize(source, 0) - 1), 0).g; }

// How far off an edge's next step is, and how much it is one: there this side looks as the other one did, and what is behind it
// as this one. Where the edge ends at a corner or at another thing, there is nothing to smooth.
vec2 findStep(ivec2 pixel, ivec2 along, ivec2 across, float own, float other)
{
    float contrast = abs(other - own);
    for (int i = 1; i <= Reach; i++)
    {
        pixel += along;
        float here = greenAt(pixel);
        if (2.0 * abs(here + greenAt(pixel + across) - own - other) >= contrast)
            return vec2(i, max(1.0 - abs(here - other) / contrast, 0.0) * max(1.0 - abs(greenAt(pixel - across) - own) / contrast, 0.0));
    }
    return vec2(Reach + 1, 0.0);
}

// Finds edges by their brightness, of which green is most. A slanted edge is drawn as steps: along each of them, pixels take
// on more and more of what is on the edge's other side. SoftwareFinish does the same.
vec3 smoothed()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    vec3 seen = texelFetch(source, pixel, 0).rgb;
    float own = seen.g;
    float left = greenAt(pixel - ivec2(1, 0)), right = greenAt(pixel + ivec2(1, 0)), down = greenAt(pixel - ivec2(0, 1)), up = greenAt(pixel + ivec2(0, 1));
    float downLeft = greenAt(pixel - ivec2(1, 1)), downRight = greenAt(pixel + ivec2(1, -1)), upLeft = greenAt(pixel + ivec2(-1, 1)), upRight = greenAt(pixel + ivec2(1, 1));
    float most = max(max(own, max(left, right)), max(down, up)), least = min(min(own, min(left, right)), min(down, up));
    float beside = 2.0 * (left + right + down + up) + downLeft + downRight + upLeft + upRight;
    if (most - least <= max(0.04, most * 0.0625))
    {
#ifdef SMALLER
        // Enlarging makes it softer.
        seen += clamp(own * 0.75 - beside / 16.0, -0.06, 0.06);
#endif
        return seen;
    }
    float level = abs(upLeft + downLeft - 2.0 * left) + 2.0 * abs(up + down - 2.0 * own) + abs(upRight + downRight - 2.0 * right);
    float upright = abs(upLeft + upRight - 2.0 * up) + 2.0 * abs(left + right - 2.0 * own) + abs(downLeft + downRight - 2.0 * down);
    bool isLevel = level >= upright;
    vec2 sides = isLevel ? vec2(up, down) : vec2(right, left);
    bool isFirst = abs(sides.x - own) >= abs(sides.y - own);
    float other = isFirst ? sides.x : sides.y;
    if (other == own)
        return seen;
    ivec2 along = isLevel ? ivec2(1, 0) : ivec2(0, 1);
    ivec2 across = isFirst ? along.yx : -along.yx;
    vec2 near = findStep(pixel, -along, across, own, other), far = findStep(pixel, along, across, own, other);
    float fit = near.x < far.x ? near.y : far.y;
    float share = fit * (0.5 - (min(near.x, far.x) - 0.5) / (near.x + far.x - 1.0));
    // Things thinner than a pixel are hit by some pixels and missed by the next ones, which would be dots and dashes.
    float alone = smoothstep(0.0, 1.0, abs(beside / 12.0 - own) / (most - least));
    return mix(seen, texelFetch(source, clamp(pixel + across, ivec2(0), textureSize(source, 0) - 1), 0).rgb, max(share, alone * alone * 0.5));
}
#endif

void main()
{
#ifdef SMOOTH
    vec3 seen = smoothed();
#else
    vec3 seen = texture(source, uv).rgb;
#endif
#ifdef GLOWING
    vec3 added = texture(glow, vec2(min(uv.x * glowWidth, glowWidth - 0.5 / float(textureSize(glow, 0).x)), uv.y)).rgb * glowStrength;
    seen += added * (1.0 - seen);
#endif
    seen += seen * (1.0 - seen) * brightness;
    vec2 edge = uv - 0.5;
    // Not at the same points as when it was drawn.
    picture = vec4(dithered(seen * (1.0 - dot(edge, edge) * 0.35), gl_FragCoord.yx), 1.0);
}
