uniform sampler2D billows;
uniform vec2 cloudOffset; // what lies right below the eye
uniform int cloudLooks; // 2 or 3: a number known beforehand would leave no loop

// Where ways downwards leave a plane one metre below the eye.
vec2 onPlane(vec3 way)
{
    return way.xz / max(-way.y, 0.004);
}

// The sea of cloud along a way downwards, as it looks through the haze. The spread is how far the neighbouring ways are
// apart on that plane. Where they are not wanted, the colour is about right.
vec3 cloudsSeen(vec3 way, vec4 spread, vec3 haze, bool areWanted)
{
    vec2 aside = onPlane(way);
    // From the crests down to where the way meets a billow: a few guesses, each from the last one's height.
    float top = max(-cloudPlace.x, 0.3);
    float depth = cloudPlace.y * 0.4;
    spread *= (top + depth) * cloudPlace.w;
    // Software drawing walks through all branches, but leaves a loop when no pixel nearby wants to go on.
    vec4 billow;
    int i = 0;
    do
    {
        billow = textureGrad(billows, cloudOffset + aside * ((top + depth) * cloudPlace.w), spread.xy, spread.zw);
        depth = mix(depth, cloudPlace.y * (1.0 - billow.r), i < 2 ? 0.7 : 0.0);
        i++;
    }
    while (areWanted && i < cloudLooks);
    float distance = (top + depth) / max(-way.y, 0.004);
    return mix(haze, mix(cloudShade, cloudLight, billow.g), exp2(-fog.a * distance) * smoothstep(0.0, 0.03, -way.y));
}
