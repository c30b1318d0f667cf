// Blades and flowers: so many and so thin that everything is worked out at their corners.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal; // of the ground
layout(location = 2) in vec4 tangent; // across the blade
layout(location = 3) in vec2 uv; // a number of the blade's own, with the corner's side behind the point, and its height above the ground
layout(location = 6) in vec4 rowX;
layout(location = 7) in vec4 rowY;
layout(location = 8) in vec4 rowZ;
layout(location = 9) in vec4 lightX;
layout(location = 10) in vec4 lightY;
layout(location = 11) in vec4 lightZ;

uniform mat4 toPicture;
uniform vec3 eye;
uniform float pixelSize; // as a part of the distance
uniform vec4 textureFit;
uniform float time;
uniform sampler2D surface; // the ground's, seen from above
uniform vec4 colour;
uniform vec4 trodden[6]; // where somebody walked: the place, one by its reach squared, and how far all lies down there
uniform int troddenCount;
uniform float troddenReach; // from the eye, on the plan, squared

out vec3 shown;

// A sine of so many whole turns. It is off by a thousandth, and worked out much faster.
float wave(float turns)
{
    float x = fract(turns) * 2.0 - 1.0;
    x *= 4.0 * abs(x) - 4.0;
    return x * (0.225 * abs(x) + 0.775);
}

void main()
{
    vec4 local = vec4(position, 1.0);
    vec3 place = vec3(dot(rowX, local), dot(rowY, local), dot(rowZ, local));
    vec3 x = vec3(rowX.x, rowY.x, rowZ.x), y = vec3(rowX.y, rowY.y, rowZ.y), z = vec3(rowX.z, rowY.z, rowZ.z);
    float shrunk = inversesqrt(dot(y, y)), size = 1.0 / shrunk, high = uv.y * size;
    vec3 up = (normal.x * x + normal.y * y + normal.z * z) * shrunk;
    vec2 plan = place.xz;

    // Gusts run over the meadow in waves, which never come twice the same way.
    const vec2 wind = vec2(-0.83, 0.56);
    float run = dot(plan, wind), own = floor(uv.x) * 0.1114;
    float gust = 0.5 + 0.5 * wave(run * 0.0716 - time * 0.2387 + 0.2546 * wave(dot(plan, vec2(0.0271, 0.0366)) + time * 0.0207));
    gust *= gust;
    float lean = 0.15 + 0.75 * gust + 0.16 * wave(time * 0.4934 + own + run * 0.3501);
    // Reeds are stiffer than grass.
    float bend = lean * min(high * high * 2.2 * shrunk, 0.13 * size + high * 0.2);
    place += vec3(wind.x * bend, -0.45 * lean * bend, wind.y * bend);
    // Software drawing goes through all branches, but leaves a loop when no corner nearby wants to go on.
    vec2 toEye = plan - eye.xz;
    bool isNear = dot(toEye, toEye) < troddenReach;
    int i = 0;
    do
    {
        vec2 aside = plan - trodden[i].xy;
        float down = max(1.0 - dot(aside, aside) * trodden[i].z, 0.0) * trodden[i].w;
        place += vec3(aside.x * 1.6, -0.8, aside.y * 1.6) * (down * high);
        i++;
    }
    while (isNear && i < troddenCount);

    vec3 away = place - eye;
    float square = dot(away, away), nearness = inversesqrt(square), distance = square * nearness;
    // Thinner than a pixel it would fall apart into dots.
    float side = fract(uv.x) - 0.5;
    vec3 across = tangent.x * x + tangent.y * y + tangent.z * z;
    away += across * (side * 3.2 * pixelSize * distance * shrunk);

    // It grows out of the ground's own colour, and is young at its tip. Far away one sees only tips.
    float part = clamp(uv.y * 2.94 + min(distance * 0.01, 0.4), 0.0, 1.0);
    vec3 ground = textureLod(surface, plan * vec2(1.0, -1.0) * textureFit.xy + textureFit.zw, 4.0).rgb;
    vec3 paint = colour.rgb * ground * ground * mix(vec3(0.96), vec3(1.5, 1.3, 0.98) * (0.8 + 0.4 * fract(own * 8.608)), part);
    vec4 facing = vec4(up, 1.0);
    vec3 light = max(vec3(dot(lightX, facing), dot(lightY, facing), dot(lightZ, facing)), 0.0);
    vec3 sight = away * nearness;
#ifdef OPEN
    // Blades stand up and catch a low sun that hardly touches the ground; against it, it shines through them.
    float against = max(dot(sight, sunWay), 0.0);
    against *= against;
    float sunny = max(dot(up, sunWay), 0.0);
    float caught = mix(sunny, sunny * 0.6 + 0.24, part) * (0.8 + 0.6 * gust * part) + against * against * part * 0.8;
    light += sunLight * (caught * openToSun(away + up * (0.16 + distance * 0.005)));
#endif
    light *= paint;
    shown = mix(fog.rgb + sunInHaze(sight), light, exp2(-fog.a * distance));
    gl_Position = toPicture * vec4(away + eye, 1.0);
}
