// Bands, sparks and marks on the ground. Glowing parts are added to the picture, others are blended, both in one pass.
#ifdef DIRECT
#include grade
#endif

in vec2 at;
in vec4 color;
in vec4 rim;
in vec4 shape; // band: -1, softness, glow; mark: radius, inner radius, half angle, border width (negative: soft edge)
out vec4 result;

void main()
{
    vec3 light;
    float alpha, glow = 0;
    if (shape.x < 0.0)
    {
        // The band fades out to its sides and around its ends.
        float off = length(vec2(max(abs(at.x) - 1, 0.0) / max(shape.w, 0.001), at.y));
        alpha = color.a * (1 - smoothstep(1 - shape.y, 1.0, off));
        light = color.rgb * color.rgb;
        glow = shape.z;
        light *= 1 + glow * 2.5;
    }
    else
    {
        float reach = length(at);
        // Keeps a sector visible near its centre, where it gets very narrow.
        float side = (abs(atan(at.x, at.y)) - shape.z) * reach - 0.04;
        if (shape.z > 3.14)
            side = -1000;

        float beyond = max(max(reach - shape.x, shape.y - reach), side);
        float blur = max(fwidth(reach) + 0.0001, -shape.w);
        float covered = clamp(0.5 - beyond / blur, 0.0, 1.0);
        float edge = clamp(0.5 + (beyond + shape.w) / blur, 0.0, 1.0);
        vec4 paint = mix(color, rim, edge);
        alpha = paint.a * covered;
        light = paint.rgb * paint.rgb * 1.3;
    }
#ifdef DIRECT
    light = grade(light);
#endif
    result = vec4(light * alpha, alpha * (1 - glow));
}
