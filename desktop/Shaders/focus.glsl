uniform sampler2D softMap;
uniform sampler2D depthMap;
uniform vec3 focus; // distance in metres at which the blur begins, negative for none; near and far plane

vec3 focused(vec3 sharp, vec2 at)
{
    if (focus.x < 0)
        return sharp;

    float away = focus.y * focus.z / (focus.z - texture(depthMap, at).r * (focus.z - focus.y));
    return mix(sharp, texture(softMap, at).rgb, smoothstep(focus.x, focus.x * 1.6 + 0.01, away));
}
