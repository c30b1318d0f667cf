uniform vec4 fog; // colour as light, and how much of the light a metre swallows

vec3 throughFog(vec3 light, float distance)
{
    return fog.a > 0.0 ? mix(fog.rgb, light, exp2(-fog.a * distance)) : light;
}
