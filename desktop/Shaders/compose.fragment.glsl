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
uniform vec2 texel;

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
    float close = 0, wide = 0;
    for (int i = 0; i < 8; i++)
    {
        float angle = float(i) * 0.7853982;
        vec2 way = vec2(cos(angle), sin(angle)) * texel * OUTLINE;
        close = max(close, texture(source, at + way * 0.5).a);
        wide = max(wide, texture(source, at + way).a);
    }
    return clamp(close + wide * 0.7, 0.0, 1.0) * (1 - clamp(own, 0.0, 1.0));
}

void main()
{
    vec4 seen = texture(source, at);
    vec3 c = seen.rgb * mix(0.12, 1.0, openSky());
    c = mix(c, vec3(0.010, 0.012, 0.030), outline(seen.a) * 0.8);

    if (stormRing.w > 0)
    {
        vec4 p = fromScreen * vec4(vec3(at, texture(depthMap, at).r) * 2 - 1, 1);
        c = storm(c, p.xz / p.w);
    }

    c += texture(glowMap, at).rgb * 0.20;
    c = grade(c);
    vec2 off = at - 0.5;
    result = vec4(c * (1 - dot(off, off) * 0.45), 1);
}
