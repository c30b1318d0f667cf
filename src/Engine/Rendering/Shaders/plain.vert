// Things that are drawn as they are, in the places of their instances.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 3) in vec2 uv;
layout(location = 6) in vec4 rowX;
layout(location = 7) in vec4 rowY;
layout(location = 8) in vec4 rowZ;

uniform mat4 toPicture;
uniform vec3 eye;
#ifndef GLOW
uniform float pixelSize; // as a part of the distance
uniform float isOnBoard; // 1 for marks and pages, which lie on something
#endif
uniform vec4 textureFit;

out vec3 away;
out vec2 surfaceUv;
#ifdef GLOW
out float before; // how far the eye stands before its plane
#endif

void main()
{
    vec4 local = vec4(position, 1.0);
    vec3 place = vec3(dot(rowX, local), dot(rowY, local), dot(rowZ, local));
    away = place - eye;
    surfaceUv = uv * textureFit.xy + textureFit.zw;
    vec3 faceNormal = vec3(dot(rowX.xyz, normal), dot(rowY.xyz, normal), dot(rowZ.xyz, normal));
    float nearer = 0.0;
#ifdef GLOW
    before = dot(away, normalize(faceNormal));
#else
    // From afar thin boards are drawn up to a pixel thicker, which would hide what is written on them. From behind they shall.
    float facing = -dot(away, faceNormal) / max(length(away) * length(faceNormal), 1e-6);
    nearer = isOnBoard * facing > 0.0 ? min(pixelSize / max(facing, 0.2), 0.5) : 0.0;
#endif
    // At the same place of the picture.
    gl_Position = toPicture * vec4(place - away * nearer, 1.0) / (1.0 - nearer);
}
