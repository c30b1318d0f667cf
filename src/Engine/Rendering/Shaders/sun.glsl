#ifdef OPEN
uniform vec3 sunLight;
uniform vec4 toSun[3]; // from places as the eye has them: into the nearest view, which reaches from -1 to 1, and to the map's depths
uniform vec4 sunViews[3]; // the middle of each wider view there, one by how many times as wide it is, and how the depths change up the map on what faces along x, y, z
uniform sampler2DShadow sunShadows;

// Where on the map of all views the narrowest one shows a place. Beyond the widest one nobody knows its shadow.
vec3 onSunMap(vec3 away, out float narrowness, out float isBeyond)
{
    vec4 place = vec4(away, 1.0);
    vec3 near = vec3(dot(toSun[0], place), dot(toSun[1], place), dot(toSun[2], place));
    vec2 aside = (near.xy - sunViews[2].xy) * sunViews[2].z;
    isBeyond = step(0.99, max(abs(aside.x), abs(aside.y)));
    vec3 found = vec3(clamp(aside, -0.99, 0.99) * 0.25 + 0.75, sunViews[2].z);
    aside = (near.xy - sunViews[1].xy) * sunViews[1].z;
    found = max(abs(aside.x), abs(aside.y)) < 0.99 ? vec3(aside * 0.25 + vec2(0.25, 0.75), sunViews[1].z) : found;
    aside = (near.xy - sunViews[0].xy) * sunViews[0].z;
    found = max(abs(aside.x), abs(aside.y)) < 0.99 ? vec3(aside * 0.25 + vec2(0.75, 0.25), sunViews[0].z) : found;
    found = max(abs(near.x), abs(near.y)) < 0.99 ? vec3(near.xy * 0.25 + 0.25, 1.0) : found;
    narrowness = found.z;
    return vec3(found.xy, near.z);
}

// With a single look, which is enough where grass hides the shadows' edges.
float openToSun(vec3 away)
{
    float narrowness, isBeyond;
    return textureLod(sunShadows, onSunMap(away, narrowness, isBeyond), 0.0);
}
#endif
