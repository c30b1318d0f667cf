#ifdef OPEN
uniform vec3 sunLight;
uniform vec4 toSun[3]; // from places as the eye has them
uniform vec4 sunViews[4]; // the middle of each view, and one by its reach
uniform sampler2DShadow sunShadows;

vec3 inSun(vec3 away)
{
    vec4 place = vec4(away, 1.0);
    return vec3(dot(toSun[0], place), dot(toSun[1], place), dot(toSun[2], place));
}

// The narrowest view that has a place of the map: where it is there, the view's number, and one by its reach. All are in one map.
vec4 sunViewOf(vec2 place)
{
    vec4 found = vec4((place - sunViews[3].xy) * sunViews[3].z, 3.0, sunViews[3].z);
    for (int i = 2; i >= 0; i--)
    {
        vec2 nearer = (place - sunViews[i].xy) * sunViews[i].z;
        found = max(abs(nearer.x), abs(nearer.y)) < 0.99 ? vec4(nearer, float(i), sunViews[i].z) : found;
    }
    return found;
}

vec3 onSunMap(vec4 found, float depth)
{
    vec2 quarter = vec2(mod(found.z, 2.0), floor(found.z * 0.5));
    return vec3((clamp(found.xy, -0.99, 0.99) * 0.5 + 0.5 + quarter) * 0.5, depth * 0.5 + 0.5);
}

// With a single look, which is enough where grass hides the shadows' edges.
float openToSun(vec3 away)
{
    vec3 place = inSun(away);
    return textureLod(sunShadows, onSunMap(sunViewOf(place.xy), place.z), 0.0);
}
#endif
