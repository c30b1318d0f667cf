in vec2 corner;
uniform mat4 toWorld;
uniform sampler2D surface;
uniform vec3 above;
uniform vec3 horizon;
uniform float hasPicture;
uniform vec2 pictureScale;
uniform vec3 sunLight;
uniform vec3 sunWay;
uniform sampler2D billows;
uniform vec2 cloudOffset; // what lies right below the eye
out vec4 picture;

// The sea of cloud along a way downwards, and how far away it is there.
vec4 cloudsAlong(vec3 way)
{
    float down = max(-way.y, 0.004);
    vec2 aside = way.xz / down;
    // From the crests down to where the way meets a billow: a few guesses, each from the last one's height.
    float top = max(-cloudPlace.x, 0.3);
    float depth = cloudPlace.y * 0.4;
    vec2 place = cloudOffset + aside * ((top + depth) * cloudPlace.w);
    vec2 across = dFdx(place), along = dFdy(place);
    vec4 billow = textureGrad(billows, place, across, along);
    for (int i = 0; i < 2; i++)
    {
        depth = mix(depth, cloudPlace.y * (1.0 - billow.r), 0.7);
        billow = textureGrad(billows, cloudOffset + aside * ((top + depth) * cloudPlace.w), across, along);
    }
    return vec4(mix(cloudShade, cloudLight, billow.g), (top + depth) / down);
}

void main()
{
    vec3 way = normalize((toWorld * vec4(corner, 1.0, 1.0)).xyz);
    vec3 light = mix(horizon, above, smoothstep(-0.05, 0.6, way.y));
    if (hasPicture > 0.0)
    {
        // All around in the width, from top to bottom in the height.
        vec2 uv = vec2(atan(way.x, way.z) / 6.2831853 + 0.5, acos(way.y) / 3.1415927);
        vec3 texel = textureLod(surface, uv * pictureScale, 0.0).rgb;
        light *= texel * texel;
    }
    // The sun, and the air around it.
    float near = max(dot(way, sunWay), 0.0);
    light += sunLight * (smoothstep(0.99955, 0.9997, near) * 4.0 + pow(near, 400.0) * 0.25 + pow(near, 24.0) * 0.06);
    if (cloudPlace.w > 0.0 && way.y < 0.0)
    {
        vec4 clouds = cloudsAlong(way);
        light = mix(horizon, clouds.rgb, exp2(-fog.a * clouds.a) * smoothstep(0.0, 0.03, -way.y));
    }
    // Whoever falls into it sees nothing else.
    if (cloudPlace.w > 0.0)
        light = mix(mix(cloudShade, cloudLight, 0.75), light, aboveClouds(vec3(0.0, max(way.y, 0.01), 0.0) * 100.0, 100.0));
    picture = onScreen(light);
}
