layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 tangent; // and whether the texture is mirrored
layout(location = 3) in vec2 uv;
layout(location = 4) in vec2 lightUv;
layout(location = 5) in vec3 outwards; // from the middle of a thin thing, at its edges too
// Of the instance: its place, and its light. Fixed and large things find it in the light map, others carry it.
layout(location = 6) in vec4 rowX;
layout(location = 7) in vec4 rowY;
layout(location = 8) in vec4 rowZ;
layout(location = 9) in vec4 lightX;
layout(location = 10) in vec4 lightY;
layout(location = 11) in vec4 lightZ;

uniform mat4 toPicture;
uniform vec3 eye;
uniform float halfHeight; // of the picture, in pixels
uniform vec4 textureFit; // scale and offset
uniform vec2 lightMapScale;
uniform vec3 fineness; // half the thickness of wires and bars, the gap from one bar to the next or less than 0 for how much wider they may be, and 1 for a straight rod
uniform float pixelSize; // as a part of the distance
uniform float widest; // so many times their thickness wires may be drawn
#ifdef FLUTTERS
uniform float flutter; // for a metre from where it is held
uniform float time;
#endif
uniform float runsOn; // whether the texture follows the world's axes on the ground

#ifdef CUT
uniform vec4 cuts[2]; // planes from the eye: only what lies before them is drawn
out float gl_ClipDistance[2];
#endif

out vec4 seen; // from the eye to the surface, and the picture's line where it is, times its distance
out vec3 faceNormal;
out vec2 surfaceUv;
out vec3 right;
out vec3 up;
#ifdef BAKED
out vec2 bakedUv;
#else
out vec3 falling; // the light that falls on the surface
#ifndef GLASS
out vec4 from; // where most of it comes from, and how much most is
#endif
#endif

void main()
{
    vec4 local = vec4(position, 1.0);
    vec3 place = vec3(dot(rowX, local), dot(rowY, local), dot(rowZ, local));
    vec3 x = vec3(rowX.x, rowY.x, rowZ.x), y = vec3(rowX.y, rowY.y, rowZ.y), z = vec3(rowX.z, rowY.z, rowZ.z);
    // Stretched things need their normals turned the other way.
    faceNormal = normalize(normal.x * cross(y, z) + normal.y * cross(z, x) + normal.z * cross(x, y));
#ifdef FLUTTERS
    // A flag: waves run out along it and grow on their way.
    float phase = position.x * 3.1 + position.y * 0.9 - (time + rowX.w * 0.3 + rowZ.w * 0.7) * 7.0;
    float reach = flutter * position.x;
    place += z * reach * (sin(phase) + 0.4 * sin(phase * 0.53 + 1.0));
    faceNormal = normalize(faceNormal + x * reach * 3.1 * cos(phase) * (dot(faceNormal, z) < 0.0 ? 1.0 : -1.0));
#endif
    surfaceUv = uv * textureFit.xy + textureFit.zw;
    vec3 away = place - eye;
    float fine = 1.0;
#ifdef FINE
    // A wire thinner than a pixel would break into dashes. Drawn wider it must not glare more than it did.
    float distance = length(away);
    // All in the thing's own measure: it may be enlarged.
    float size = length(x);
    float pixel = pixelSize * distance / size;
    float most = fineness.y < 0.0 ? -fineness.y : fineness.x * widest;
    float wider = clamp(pixel * 0.7 - fineness.x, 0.0, most);
    vec3 aside = outwards.x * x + outwards.y * y + outwards.z * z;
    if (fineness.y > 0.0)
    {
        // Bars side by side grow together where one sees no longer through between them, and where their rows are only
        // a few pixels apart. Their texture goes on over the gaps, and fades into one tone by itself.
        float steep = abs(away.y) / distance;
        float apart = fineness.y * steep / pixel;
        wider = clamp(max(4.5 - steep * 10.0, 2.0 - apart * 0.6), 0.0, 1.0) * fineness.y * 0.51;
        aside.y = 0.0;
    }
    else
    {
        fine = fineness.x / (fineness.x + wider);
        // A rod's sides thinner than a pixel would take turns, bright and dark. They are lit as one that looks at the eye.
        faceNormal = normalize(mix(faceNormal, away / -distance, fineness.z * clamp(3.2 - fineness.x * 2.6 / pixel, 0.0, 1.0)));
    }
    vec3 moved = aside * wider;
    if (fineness.y <= 0.0 && dot(outwards, normal) > 0.5)
    {
        // Only sideways as the eye sees it: a board that came towards it would cover what lies on the board.
        moved -= away * min(dot(moved, away) / (distance * distance), 0.0);
    }
    else if (fineness.y <= 0.0)
    {
        // A flat strip grows in its own plane, and looks narrower from aslant. Not more than twice as far: it would come out of a wall.
        vec3 seen = max(vec3(length(cross(x, away)), length(cross(y, away)), length(cross(z, away))) / (distance * size), 0.5);
        vec3 grown = clamp(pixel * 0.7 / seen - fineness.x, 0.0, most) * outwards;
        moved = grown.x * x + grown.y * y + grown.z * z;
    }
    place += moved;
    away = place - eye;
#endif
    right = normalize(x * tangent.x + y * tangent.y + z * tangent.z);
    up = cross(right, faceNormal) * tangent.w;
#ifdef FINE
    surfaceUv += vec2(dot(moved, right), -dot(moved, up)) * textureFit.xy;
#endif
#ifdef BAKED
    if (runsOn * (1.0 - lightX.z) * faceNormal.y > 0.99 && abs(rowX.x * rowX.z) < 1e-4)
    {
        surfaceUv = vec2(place.x, -place.z) * textureFit.xy + textureFit.zw;
        right = vec3(1.0, 0.0, 0.0);
        up = vec3(0.0, 0.0, 1.0);
    }
    bakedUv = (lightUv + lightX.xy) * lightMapScale;
#elif defined(GLASS)
    falling = max(vec3(lightX.w, lightY.w, lightZ.w), 0.0);
#else
    vec4 facing = vec4(faceNormal, 1.0);
    falling = max(vec3(dot(lightX, facing), dot(lightY, facing), dot(lightZ, facing)), 0.0);
    vec3 way = lightX.xyz * 0.3 + lightY.xyz * 0.6 + lightZ.xyz * 0.1;
    float strength = length(way);
    float all = luminance(vec3(lightX.w, lightY.w, lightZ.w));
    from = vec4(way / max(strength, 1e-5), clamp(strength / max(all, 1e-5), 0.0, 1.0) * fine * fine);
#endif
    gl_Position = toPicture * vec4(place, 1.0);
    seen = vec4(away, (gl_Position.y + gl_Position.w) * halfHeight);
#ifdef CUT
    gl_ClipDistance[0] = dot(cuts[0], vec4(away, 1.0));
    gl_ClipDistance[1] = dot(cuts[1], vec4(away, 1.0));
#endif
}
