#include noise
uniform vec3 eye;
uniform vec3 sunDirection;
uniform vec3 sunLight;
uniform vec3 skyLight;
uniform vec3 bounceLight;
uniform vec4 haze; // colour, start
uniform vec3 times; // seconds, 1 / haze length, 1 / shadow map size
uniform mat4 sunViewProjection;
uniform sampler2D sunDepth;

float sunAt(vec2 at, float depth)
{
    return step(depth, texture(sunDepth, at).r);
}

// How much sunlight reaches a point. Samples the shadow map so that edges are soft and don't flicker.
float sunlight(vec3 at, vec3 facing)
{
#if QUALITY == 0
    return 1.0;
#else
    vec3 seen = (sunViewProjection * vec4(at + facing * 0.06, 1)).xyz * 0.5 + 0.5;
    if (any(lessThan(seen.xy, vec2(0.002))) || any(greaterThan(seen, vec3(0.998, 0.998, 1))))
        return 1.0;

    float depth = seen.z - 0.0012;
    float texel = times.z;
    vec2 at4 = seen.xy / texel - 0.5;
    vec2 whole = floor(at4), part = at4 - whole;
#if QUALITY == 1
    vec2 first = (whole + 0.5) * texel;
    return mix(
        mix(sunAt(first, depth), sunAt(first + vec2(texel, 0), depth), part.x),
        mix(sunAt(first + vec2(0, texel), depth), sunAt(first + texel, depth), part.x), part.y);
#else
    // Most points are completely lit or completely in the shade, and need no further samples.
    vec2 corner = (whole - 0.5) * texel, step = vec2(3 * texel, 0);
    float some = sunAt(corner, depth) + sunAt(corner + step, depth) + sunAt(corner + step.yx, depth) + sunAt(corner + step.xx, depth)
        + sunAt(corner + step.xx / 3, depth) + sunAt(corner + step.xx / 1.5, depth);
    if (some == 0.0 || some == 6.0)
        return some / 6;

    float lit = 0;
    for (int row = -1; row <= 2; row++)
    {
        vec2 from = (whole + vec2(-1, row) + 0.5) * texel;
        float sum = (1 - part.x) * sunAt(from, depth) + sunAt(from + vec2(texel, 0), depth)
            + sunAt(from + vec2(2 * texel, 0), depth) + part.x * sunAt(from + vec2(3 * texel, 0), depth);
        lit += sum * (row == -1 ? 1 - part.y : row == 2 ? part.y : 1.0);
    }
    return lit / 9;
#endif
#endif
}
