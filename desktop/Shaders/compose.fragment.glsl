#include grade

in vec2 at;
out vec4 result;
uniform sampler2D source;
uniform sampler2D depthMap;
uniform sampler2D occlusionMap;
uniform sampler2D glowMap;
uniform sampler2D noiseMap;
uniform mat4 fromScreen;
uniform vec2 texel;
uniform vec4 storm; // centre x and z, radius, on
uniform vec3 stormColor;
uniform vec3 wallColor;
uniform float time;

float noise(vec2 p)
{
    vec2 whole = floor(p), part = p - whole;
    return texture(noiseMap, (whole + part * part * (3 - 2 * part) + 0.5) / 256).x;
}

float openSky()
{
    // Four by four: as wide as the pattern that the probes were turned by.
    vec2 reach = texel * 2;
    float sum = 0;
    for (int x = 0; x < 2; x++)
        for (int y = 0; y < 2; y++)
            sum += texture(occlusionMap, at + (vec2(x, y) * 2 - 1) * reach).r;

    return sum / 4;
}

// A dark line around whatever asks for one, drawn outside of it.
float outline(float own)
{
    if (own > 0.5)
        return 0.0;

    vec2 reach = texel * OUTLINE;
    float near = max(max(texture(source, at + vec2(reach.x, 0)).a, texture(source, at - vec2(reach.x, 0)).a),
        max(texture(source, at + vec2(0, reach.y)).a, texture(source, at - vec2(0, reach.y)).a));
    vec2 across = reach * 0.7;
    near = max(near, max(max(texture(source, at + across).a, texture(source, at - across).a),
        max(texture(source, at + vec2(across.x, -across.y)).a, texture(source, at + vec2(-across.x, across.y)).a)));
    return clamp(near, 0.0, 1.0);
}

void main()
{
    vec4 seen = texture(source, at);
    vec3 c = seen.rgb * mix(0.30, 1.0, openSky());
    c = mix(c, vec3(0.010, 0.012, 0.030), outline(seen.a) * 0.8);

    if (storm.w > 0)
    {
        vec4 p = fromScreen * vec4(vec3(at, texture(depthMap, at).r) * 2 - 1, 1);
        vec2 place = p.xz / p.w;
        float beyond = distance(place, storm.xy) - storm.z;
        float cloud = noise(place * 0.18 + time * 0.25) * 0.6 + noise(place * 0.5 - time * 0.4) * 0.4;
        float inside = smoothstep(0.0, 1.2, beyond + cloud * 1.2);
        float bright = dot(c, vec3(0.3, 0.59, 0.11));
        vec3 dimmed = bright * mix(vec3(1), stormColor * 3, 0.7);
        c = mix(c, mix(dimmed, stormColor * (0.4 + cloud), 0.34 + 0.26 * smoothstep(0.0, 30.0, beyond)), inside * 0.88);
        c += wallColor * (1.6 * exp(-abs(beyond) * 3.2) + 0.22 * exp(-abs(beyond) * 0.7));
    }

    c += texture(glowMap, at).rgb * 0.20;
    c = grade(c);
    vec2 off = at - 0.5;
    result = vec4(c * (1 - dot(off, off) * 0.45), 1);
}
