in vec2 corner;
uniform mat4 toWorld;
uniform sampler2D surface;
uniform vec3 above;
uniform vec3 horizon;
uniform float hasPicture;
out vec4 picture;

void main()
{
    vec3 way = normalize((toWorld * vec4(corner, 1.0, 1.0)).xyz);
    vec3 light = mix(horizon, above, smoothstep(-0.05, 0.6, way.y));
    if (hasPicture > 0.0)
    {
        // All around in the width, from top to bottom in the height.
        vec2 uv = vec2(atan(way.x, way.z) / 6.2831853 + 0.5, acos(way.y) / 3.1415927);
        vec3 texel = textureLod(surface, uv, 0.0).rgb;
        light *= texel * texel;
    }
    picture = onScreen(light);
}
