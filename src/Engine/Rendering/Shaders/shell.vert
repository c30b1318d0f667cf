// The outline of a thing: its own shape, a little larger, seen from inside.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 outwards;
layout(location = 6) in vec4 rowX;
layout(location = 7) in vec4 rowY;
layout(location = 8) in vec4 rowZ;

uniform mat4 toPicture;
uniform float width;

void main()
{
    vec4 local = vec4(position, 1.0);
    vec3 place = vec3(dot(rowX, local), dot(rowY, local), dot(rowZ, local));
    vec3 way = vec3(dot(rowX.xyz, outwards), dot(rowY.xyz, outwards), dot(rowZ.xyz, outwards));
    gl_Position = toPicture * vec4(place + normalize(way) * width, 1.0);
}
