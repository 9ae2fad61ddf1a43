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

// As wide as the pattern that the probes were turned by, so that it does not show.
float openSky()
{
    float sum = 0;
    for (int x = -1; x <= 1; x++)
        for (int y = -1; y <= 1; y++)
            sum += texture(occlusionMap, at + vec2(x, y) * texel * 2).r;

    return sum / 9;
}

// A dark line around whatever asks for one, drawn outside of it.
float outline(float own)
{
    float close = 0, wide = 0;
    for (int i = 0; i < 8; i++)
    {
        float angle = float(i) * 0.7853982;
        vec2 way = vec2(cos(angle), sin(angle)) * texel * outlineWidth;
        close = max(close, texture(source, at + way * 0.5).a);
        wide = max(wide, texture(source, at + way).a);
    }
    return clamp(close + wide * 0.7, 0.0, 1.0) * (1 - clamp(own, 0.0, 1.0));
}

void main()
{
    vec4 seen = texture(source, at);
    float depth = texture(depthMap, at).r;
    vec4 p = fromScreen * vec4(vec3(at, depth) * 2 - 1, 1);
    vec3 place = p.xyz / p.w;
    vec3 c = seen.rgb * mix(0.12, 1.0, openSky());
    if (depth >= 1.0)
        c = mix(skyLow, skyHigh, smoothstep(0.0, 0.45, normalize(place - eye).y));

    c = mix(c, vec3(0.010, 0.012, 0.030), outline(seen.a) * 0.8);
    c = storm(c, place.xz);
    c += texture(glowMap, at).rgb * 0.20;
    c = grade(c);
    vec2 off = at - 0.5;
    result = vec4(c * (1 - dot(off, off) * 0.45), 1);
}
