in vec4 seen;
in vec3 faceNormal;
in vec2 surfaceUv;
in vec3 right;
in vec3 up;
in vec3 falling;
in vec4 from;
#ifdef MIRRORS
uniform samplerCube surroundings;
uniform vec3 probePlace; // from the eye
uniform vec3 probeLow;
uniform vec3 probeHigh;
uniform float probeStrength;
#endif

#ifdef MOLTEN
uniform sampler2D surface;
#endif
uniform sampler2D bumps;
uniform float bumpStrength;
uniform vec4 colour; // as light, and how murky it is
uniform vec4 emission; // as it appears, and how far it glows
uniform float time;
#ifdef RINGS
uniform int ringCount;
uniform vec4 rings[16]; // from the eye, and how far they have run

// How steep the rings' waves are to the east and the north, and how high.
vec3 ripples(vec3 away)
{
    vec3 sum = vec3(0.0);
    for (int i = 0; i < ringCount; i++)
    {
        vec3 way = away - rings[i].xyz;
        float reach = length(way.xz) + 0.001;
        float run = rings[i].w;
        float behind = reach - run * 1.7;
        // Three waves, the middle one the highest.
        float high = exp2(-behind * behind * 60.0) * (1.0 - run) * step(abs(way.y), 0.2);
        float phase = behind * 34.0;
        sum += vec3(way.xz / reach * sin(phase), max(cos(phase), 0.0)) * high;
    }
    return sum;
}
#endif

out vec4 picture;

void main()
{
    vec3 away = seen.xyz;
    float distance = length(away);
    vec3 sight = away / distance;
    // Two sheets of waves that pass through each other never repeat themselves.
    vec2 first = texture(bumps, surfaceUv + time * vec2(0.011, 0.017)).xy;
    vec2 second = texture(bumps, surfaceUv.yx * 1.63 + time * vec2(-0.019, 0.008)).xy;
    // Far away they are too fine to be seen.
    vec2 slope = (first + second - 1.0) * bumpStrength / (1.0 + distance * 0.04);
    vec3 flat_ = dot(faceNormal, sight) < 0.0 ? faceNormal : -faceNormal;
    vec3 towards = flat_ + right * slope.x + up * slope.y;
#ifdef RINGS
    vec3 rising = ripples(away);
    towards += vec3(rising.x, 0.0, rising.y) * 0.35;
#endif
    vec3 normal = normalize(towards);

    float grazing = 1.0 - max(-dot(normal, sight), 0.0);
    float square = grazing * grazing;
    float mirror = 0.02 + 0.68 * square * grazing;
#ifdef MIRRORS
    vec3 way = reflect(sight, normal);
    vec3 reach = max((probeLow - away) / way, (probeHigh - away) / way);
    vec3 onBox = way * min(min(reach.x, reach.y), reach.z) + away - probePlace;
    vec4 there = textureLod(surroundings, onBox, 1.0);
    vec3 reflected = there.rgb * there.rgb * (1.0 + there.a * 8.0) * probeStrength;
#else
    vec3 reflected = falling * 0.3;
#endif
    // What is dazzling itself is only bright in the water.
    reflected /= 1.0 + luminance(reflected) * 0.3;
    // A lamp glitters on the waves; it does not bleach them.
    float spot = exp2(900.0 * (dot(normal, normalize(from.xyz - sight)) - 1.0));
    vec3 shine = falling * (spot * from.w * 1.5);
    // Nor does it show at all in what glows itself.
    shine /= 1.0 + luminance(shine) * 5.0 + luminance(emission.rgb) * 40.0;

#ifdef OPEN
    // A low sun lays a road of light on the water, up to whoever looks. Far away its sparks are too small to be seen one by one.
    vec3 half_ = normalize(sunWay - sight);
    float facing = max(dot(normal, half_), 0.0), road = max(dot(flat_, half_), 0.0);
    shine += sunLight * (exp2(2200.0 * (facing - 1.0)) * 2.5 + exp2(260.0 * (road - 1.0)) * 0.22);
#endif

#ifdef MOLTEN
    // What glows in it wells up and sinks again.
    float heat = texture(surface, surfaceUv * 0.6 + slope * 0.15 + time * vec2(0.006, -0.004)).r
        * texture(surface, surfaceUv.yx * 0.9 - slope * 0.1 + time * vec2(-0.005, 0.007)).r;
    vec3 own = emission.rgb * (heat * heat * heat * 2.6);
#else
    const vec3 own = vec3(0.0);
#endif
    vec3 light = mix(colour.rgb * (falling + 0.02), reflected, mirror) + shine + own * (1.0 / Brightness);
#ifdef RINGS
    // Their crests catch the light.
    light += falling * rising.z * 0.45;
#endif
#ifdef OPEN
    light = mix(fog.rgb + sunInHaze(sight), light, exp2(-fog.a * distance));
#else
    light = throughFog(light, distance);
#endif
    picture = onScreen(light, seen.w);
    float cover = colour.a + mirror + luminance(shine) + luminance(own);
#ifdef RINGS
    cover += rising.z * 0.4;
#endif
    picture.a = clamp(cover, 0.0, 1.0);
}
