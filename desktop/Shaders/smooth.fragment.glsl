#include focus

// Anti-aliasing: blurs along edges, whose direction follows from the contrast.
in vec2 at;
out vec4 result;
uniform sampler2D source;
uniform vec2 texel;

float bright(vec3 c)
{
    return dot(c, vec3(0.299, 0.587, 0.114));
}

void main()
{
    vec3 own = texture(source, at).rgb;
    float a = bright(texture(source, at - texel).rgb), b = bright(texture(source, at + vec2(texel.x, -texel.y)).rgb);
    float c = bright(texture(source, at + vec2(-texel.x, texel.y)).rgb), d = bright(texture(source, at + texel).rgb), m = bright(own);
    float low = min(m, min(min(a, b), min(c, d))), high = max(m, max(max(a, b), max(c, d)));
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    float scale = 1 / (min(abs(along.x), abs(along.y)) + max((a + b + c + d) * 0.03125, 0.0078125));
    along = clamp(along * scale, -8.0, 8.0) * texel;
    vec3 inner = 0.5 * (texture(source, at - along / 6).rgb + texture(source, at + along / 6).rgb);
    vec3 outer = inner * 0.5 + 0.25 * (texture(source, at - along * 0.5).rgb + texture(source, at + along * 0.5).rgb);
    float found = bright(outer);
    result = vec4(focused(found < low || found > high ? inner : outer, at), 1);
}
