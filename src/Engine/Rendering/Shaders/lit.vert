layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 tangent; // and whether the texture is mirrored
layout(location = 3) in vec2 uv;
layout(location = 4) in vec2 lightUv;
// Of the instance: its place, and its light. A fixed thing finds it in the light map, others carry it.
layout(location = 5) in vec4 rowX;
layout(location = 6) in vec4 rowY;
layout(location = 7) in vec4 rowZ;
layout(location = 8) in vec4 lightX;
layout(location = 9) in vec4 lightY;
layout(location = 10) in vec4 lightZ;

uniform mat4 toPicture;
uniform vec3 eye;
uniform vec4 textureFit; // scale and offset
uniform vec2 lightMapScale;

out vec3 away; // from the eye to the surface
out vec3 faceNormal;
out vec2 surfaceUv;
out vec3 right;
out vec3 up;
#ifdef BAKED
out vec2 bakedUv;
#else
out vec3 falling; // the light that falls on the surface
out vec4 from; // where most of it comes from, and how much most is
#endif

void main()
{
    vec4 local = vec4(position, 1.0);
    vec3 place = vec3(dot(rowX, local), dot(rowY, local), dot(rowZ, local));
    vec3 x = vec3(rowX.x, rowY.x, rowZ.x), y = vec3(rowX.y, rowY.y, rowZ.y), z = vec3(rowX.z, rowY.z, rowZ.z);
    // Stretched things need their normals turned the other way.
    faceNormal = normalize(normal.x * cross(y, z) + normal.y * cross(z, x) + normal.z * cross(x, y));
    surfaceUv = uv * textureFit.xy + textureFit.zw;
    away = place - eye;
    right = normalize(x * tangent.x + y * tangent.y + z * tangent.z);
    up = cross(right, faceNormal) * tangent.w;
#ifdef BAKED
    bakedUv = (lightUv + lightX.xy) * lightMapScale;
#else
    vec4 facing = vec4(faceNormal, 1.0);
    falling = max(vec3(dot(lightX, facing), dot(lightY, facing), dot(lightZ, facing)), 0.0);
    vec3 way = lightX.xyz * 0.3 + lightY.xyz * 0.6 + lightZ.xyz * 0.1;
    float strength = length(way);
    float all = luminance(vec3(lightX.w, lightY.w, lightZ.w));
    from = vec4(way / max(strength, 1e-5), clamp(strength / max(all, 1e-5), 0.0, 1.0));
#endif
    gl_Position = toPicture * vec4(place, 1.0);
}
