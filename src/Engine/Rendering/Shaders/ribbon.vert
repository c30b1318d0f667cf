// Lines, particles and flares: corners that were put in their places before.
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 colour;

uniform mat4 toPicture;
uniform vec3 eye;

out vec2 surfaceUv;
out vec4 tint;

void main()
{
    surfaceUv = uv;
    tint = colour;
#if !defined(BEAM) && !defined(STAR) && !defined(SHADE)
    // Particles are lost in fog and water; beams and flares shine through.
    tint.a *= fog.a > 0.0 ? exp2(-fog.a * length(position - eye)) : 1.0;
#endif
    gl_Position = toPicture * vec4(position, 1.0);
}
