// One triangle over the whole picture, or over its part on one side of a line.
#ifdef PARTED
uniform vec3 line;
out float gl_ClipDistance[1];
#endif
#ifdef SKY
uniform mat4 toWorld; // from the picture back to directions in the world
uniform float halfHeight; // of the picture, in pixels
out vec4 ahead; // and the picture's line
#endif
out vec2 corner;
out vec2 uv;

void main()
{
    uv = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
    corner = uv * 2.0 - 1.0;
    gl_Position = vec4(corner, 1.0, 1.0);
#ifdef SKY
    ahead = vec4((toWorld * gl_Position).xyz, (corner.y + 1.0) * halfHeight);
#endif
#ifdef PARTED
    gl_ClipDistance[0] = dot(vec3(corner, 1.0), line);
#endif
}
