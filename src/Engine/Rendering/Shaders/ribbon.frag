in vec2 surfaceUv;
in vec4 tint;
uniform sampler2D surface;
out vec4 picture;

void main()
{
#if defined(BEAM)
    // A bright core in a soft glow; u runs from -1 to 1 across, v tells how much of that is core.
    float across = abs(surfaceUv.x);
    // A core thinner than a pixel would be a string of beads. Drawn wider it is darker.
    float wide = max(surfaceUv.y, length(vec2(dFdx(surfaceUv.x), dFdy(surfaceUv.x))));
    float core = (1.0 - smoothstep(wide * 0.6, wide, across)) * sqrt(surfaceUv.y / wide);
    float halo = (1.0 - across);
    halo *= halo * halo * 0.6;
    float white = core * core * 0.35;
    picture = vec4((mix(tint.rgb, vec3(1.0), white) * core + tint.rgb * halo) * tint.a, (core * 0.1 + halo * 0.04) * tint.a);
#elif defined(DOT)
    vec2 from = surfaceUv * 2.0 - 1.0;
    float inside = max(1.0 - dot(from, from), 0.0);
    inside *= inside;
#ifdef GLOW
    picture = vec4(tint.rgb * tint.a * inside, tint.a * inside * 0.15);
#else
    picture = vec4(tint.rgb, tint.a * inside);
#endif
#elif defined(SHADE)
    vec2 from = max((abs(surfaceUv * 2.0 - 1.0) - tint.xy) / (1.0 - tint.xy) + 0.35, 0.0) / 1.35;
    float shade = max(1.0 - dot(from, from), 0.0);
    picture = vec4(0.0, 0.0, 0.0, shade * shade * tint.a);
#elif defined(STAR)
    // A lens flare: a hot middle, a wide veil and faint rays.
    vec2 from = surfaceUv * 2.0 - 1.0;
    float far = dot(from, from);
    float veil = max(1.0 - far, 0.0);
    float ray = max(1.0 - abs(from.x) * 1.1, 0.0) * max(1.0 - abs(from.y) * 22.0, 0.0);
    float strength = veil * veil * veil * 0.35 + exp2(-far * 90.0) + ray * ray * 0.35;
    picture = vec4(tint.rgb * (strength * tint.a), 0.0);
#else
    vec4 shown = texture(surface, surfaceUv) * tint;
#ifdef GLOW
    picture = vec4(shown.rgb * shown.a, shown.a * 0.1);
#else
    picture = shown;
#endif
#endif
}
