#include grade
#include noise
#include storm

in vec2 at;
out vec4 result;
uniform sampler2D source;
uniform sampler2D depthMap;
uniform sampler2D occlusionMap;
uniform sampler2D glowMap;
uniform mat4 fromScreen;
uniform vec3 eye;
uniform vec3 skyLow;
uniform vec3 skyHigh;
uniform vec2 texel;
uniform float outlineWidth; // pixels

// Four samples between pixels average nine pixels. The pattern of the ambient occlusion has the same size, so it becomes invisible.
float openSky()
{
    vec2 step = texel * 2;
    return 0.25 * (texture(occlusionMap, at + step * vec2(-0.75, -0.25)).r + texture(occlusionMap, at + step * vec2(0.25, -0.75)).r
        + texture(occlusionMap, at + step * vec2(0.75, 0.25)).r + texture(occlusionMap, at + step * vec2(-0.25, 0.75)).r);
}

// A dark outline around models that have one.
float outline(float own)
{
    float found = 0;
    for (int i = 0; i < 12; i++)
    {
        float angle = float(i) * 0.5235988;
        vec2 way = vec2(cos(angle), sin(angle)) * texel * outlineWidth;
        found += texture(source, at + way * (i % 2 == 0 ? 1.0 : 0.6)).a;
    }
    return smoothstep(0.0, 3.0, found) * (1 - clamp(own, 0.0, 1.0));
}

// The sky: paler towards the horizon, with a few drifting clouds.
vec3 sky(vec3 way)
{
    vec3 c = mix(skyLow, skyHigh, smoothstep(-0.02, 0.5, way.y));
    vec2 place = way.xz / max(way.y + 0.12, 0.05) + stormTime * 0.004;
    float cloud = noise(place, 1.3).x * 0.55 + noise(place, 3.1).y * 0.30 + noise(place, 7.0).z * 0.15;
    return mix(c, vec3(1.25, 1.2, 1.15), smoothstep(0.52, 0.78, cloud) * smoothstep(0.0, 0.12, way.y) * 0.8);
}

void main()
{
    vec4 seen = texture(source, at);
    float depth = texture(depthMap, at).r;
    vec4 p = fromScreen * vec4(vec3(at, depth) * 2 - 1, 1);
    vec3 place = p.xyz / p.w;
    vec3 c = seen.rgb * mix(0.12, 1.0, openSky());
    c = depth < 1.0 ? storm(c, place.xz) : sky(normalize(place - eye));
    // The alpha of the blurred picture tells where outlines are near, so the expensive search runs only there.
    vec4 glow = texture(glowMap, at);
    if (glow.a > 0.0)
        c = mix(c, vec3(0.010, 0.012, 0.030), outline(seen.a) * 0.8);

    c += glow.rgb * 0.20;
    c = grade(c);
    vec2 off = at - 0.5;
    result = vec4(c * (1 - dot(off, off) * 0.45), 1);
}
