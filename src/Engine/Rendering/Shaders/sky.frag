in vec4 ahead;
uniform sampler2D surface;
uniform vec3 above;
uniform vec3 horizon;
uniform float hasPicture;
uniform vec2 pictureScale;
uniform vec3 sunLight;
out vec4 picture;

// All around in the width, from top to bottom in the height. Sums of products, as software drawing works out arcs slowly.
vec2 onSkyPicture(vec3 way)
{
    vec2 aside = abs(way.xz);
    float slope = min(aside.x, aside.y) / max(max(aside.x, aside.y), 0.00001), square = slope * slope;
    float turn = slope * (0.999866 + square * (-0.3302995 + square * (0.180141 + square * (-0.085133 + square * 0.0208351))));
    turn = aside.x > aside.y ? 1.5707963 - turn : turn;
    turn = way.z < 0.0 ? 3.1415927 - turn : turn;
    float height = min(abs(way.y), 1.0);
    float fall = sqrt(1.0 - height) * (1.5707288 + height * (-0.2121144 + height * (0.0742610 - height * 0.0187293)));
    return vec2((way.x < 0.0 ? -turn : turn) / 6.2831853 + 0.5, (way.y < 0.0 ? 3.1415927 - fall : fall) / 3.1415927);
}

// To the 24th and to the 400th power.
vec2 around(float near)
{
    float eighth = near * near;
    eighth *= eighth;
    eighth *= eighth;
    float sixteenth = eighth * eighth, far = sixteenth * sixteenth;
    far *= far;
    far *= far; // 128
    return vec2(eighth * sixteenth, far * far * far * sixteenth);
}

void main()
{
    vec3 way = normalize(ahead.xyz), haze = horizon + sunInHaze(way);
#ifdef BELOW
    vec2 aside = onPlane(way);
    vec3 light = cloudsSeen(way, vec4(dFdx(aside), dFdy(aside)), haze, true);
#else
    vec3 light = mix(haze, above, smoothstep(-0.05, 0.6, way.y));
    if (hasPicture > 0.0)
    {
        vec3 texel = textureLod(surface, onSkyPicture(way) * pictureScale, 0.0).rgb;
        light *= texel * texel;
    }
    // The sun, and the air around it.
    float near = max(dot(way, sunWay), 0.0);
    light += sunLight * (smoothstep(0.99955, 0.9997, near) * 4.0 + dot(around(near), vec2(0.06, 0.25)));
#endif
    // Whoever falls into the clouds sees nothing else.
    picture = onScreen(mix(light, fog.rgb, inClouds), ahead.w);
}
