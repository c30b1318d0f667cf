in vec3 away;
in vec2 surfaceUv;
#ifdef GLOW
in float before;
#endif
uniform sampler2D surface;
uniform float isMultiplied; // whether the texture's colours are multiplied by its alpha
uniform vec4 colour; // as a screen shows it
uniform vec4 emission; // how far it glows, in the last
uniform vec2 window; // one by the picture's size, when the texture lies over the whole picture; its height is negative on an upside-down one
out vec4 picture;

void main()
{
#ifdef GLOW
    vec4 shown = texture(surface, surfaceUv) * colour;
    float square = dot(away, away), nearness = inversesqrt(square);
    // Light in the air is no board: seen from its edge it is hardly there, and one walks through it softly. Fog only takes away of it.
    float clear = exp2(-fog.a * square * nearness) * smoothstep(0.0, 0.3, abs(before) * nearness) * smoothstep(0.1, 1.2, square * nearness);
    // Added to the picture.
    picture = vec4(shown.rgb, luminance(shown.rgb) * 0.1) * ((isMultiplied > 0.0 ? colour.a : shown.a) * clear);
#else
#ifdef DECAL
    vec4 shown = texture(surface, surfaceUv);
#else
    vec2 onPicture = gl_FragCoord.xy * window;
    vec4 shown = texture(surface, window.x > 0.0 ? vec2(onPicture.x, (window.y > 0.0 ? 1.0 : 0.0) - onPicture.y) : surfaceUv);
#endif
    if (isMultiplied > 0.0 && shown.a > 0.0)
        shown.rgb /= shown.a;
    shown *= colour;
    float distance = length(away);
    float clear = fog.a > 0.0 ? exp2(-fog.a * distance) : 1.0;
    // In haze that takes the sun's light, as the sky beside it.
    vec3 haze = sunHaze != vec3(0.0) ? onScreen(fog.rgb + sunInHaze(away / distance)).rgb : sqrt(fog.rgb);
    picture = vec4(mix(haze, shown.rgb, clear), 0.0);
#ifdef DECAL
    // Whoever falls into clouds soon sees nothing far away.
    picture.a = shown.a * mix(1.0, clear, min(inClouds * 5.0, 1.0));
#else
    picture.a = emission.a * luminance(shown.rgb);
#endif
#endif
}
