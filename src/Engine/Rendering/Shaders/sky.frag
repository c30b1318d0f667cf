in vec2 corner;
uniform mat4 toWorld;
uniform sampler2D surface;
uniform vec3 above;
uniform vec3 horizon;
uniform float hasPicture;
uniform vec2 pictureScale;
uniform vec3 sunLight;
uniform vec3 sunWay;
out vec4 picture;

void main()
{
    vec3 way = normalize((toWorld * vec4(corner, 1.0, 1.0)).xyz);
#ifdef BELOW
    vec2 aside = onPlane(way);
    vec3 light = cloudsSeen(way, vec4(dFdx(aside), dFdy(aside)), horizon, true);
#else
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
#endif
    // Whoever falls into the clouds sees nothing else.
    if (cloudPlace.w > 0.0)
        light = mix(mix(cloudShade, cloudLight, 0.75), light, aboveClouds(vec3(0.0, max(way.y, 0.01), 0.0) * 100.0, 100.0));
    picture = onScreen(light);
}
