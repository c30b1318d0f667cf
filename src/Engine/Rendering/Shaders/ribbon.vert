// Lines, particles and flares: corners that were put in their places before.
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 colour;

uniform mat4 toPicture;

out vec2 surfaceUv;
out vec4 tint;

void main()
{
    surfaceUv = uv;
    tint = colour;
    gl_Position = toPicture * vec4(position, 1.0);
}
