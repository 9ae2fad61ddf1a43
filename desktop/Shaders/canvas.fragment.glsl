// Boxes and pictures with round corners, arcs, and letters from distance fields, all sharp at any size.
in vec2 at;
in vec4 color;
in vec4 rim;
in vec4 shape; // box: half size, corner radius, and border width, or -1 for a picture, or -2 minus the softness
               // letter: -1, outline width in the distance field, screen pixels for the range of the field from 0 to 1
               // arc: -2, radius of its middle, half its thickness or 0 for a disc, half its angle
out vec4 result;
uniform sampler2D letters;
uniform sampler2D picture;

// The distance of a point to an arc that is centred at the top.
float beyondArc(vec2 p)
{
    p.x = abs(p.x);
    vec2 end = vec2(sin(shape.w), cos(shape.w));
    if (shape.z > 0.0)
        return (end.y * p.x > end.x * p.y ? length(p - end * shape.y) : abs(length(p) - shape.y)) - shape.z;

    float beside = dot(p, vec2(end.y, -end.x));
    if (dot(p, end) < 0.0)
        beside = beside > 0.0 ? length(p) : -length(p);

    return shape.w > 3.1415 ? length(p) - shape.y : max(length(p) - shape.y, beside);
}

void main()
{
    float filled, covered;
    vec4 paint = color;
    if (shape.x < -1.5)
    {
        filled = covered = clamp(0.5 - beyondArc(at), 0.0, 1.0);
    }
    else if (shape.x < 0.0)
    {
        float field = texture(letters, at).r;
        filled = clamp((field - 0.5) * shape.z + 0.5, 0.0, 1.0);
        covered = clamp((field - 0.5 + shape.y) * shape.z + 0.5, 0.0, 1.0);
    }
    else
    {
        vec2 off = abs(at) - shape.xy + shape.z;
        float beyond = length(max(off, 0.0)) + min(max(off.x, off.y), 0.0) - shape.z;
        float soft = max(1.0, -shape.w - 2.0);
        covered = clamp(0.5 - beyond / soft, 0.0, 1.0);
        if (soft > 1.0)
        {
            // Discs fade with the distance, boxes along each side, which avoids visible creases in their corners.
            vec2 sides = smoothstep(-0.5, 0.5, (shape.xy - abs(at)) / soft);
            covered = shape.z < min(shape.x, shape.y) - 0.5 ? sides.x * sides.y : covered * covered * (3.0 - 2.0 * covered);
        }

        filled = shape.w > 0.0 ? clamp(0.5 - beyond - shape.w, 0.0, 1.0) : covered;
        if (shape.w == -1.0)
        {
            vec4 seen = texture(picture, 0.5 + vec2(at.x, -at.y) / shape.xy * 0.5);
            paint *= vec4(mix(seen.rgb, vec3(dot(seen.rgb, vec3(0.3, 0.59, 0.11))), rim.r), seen.a);
        }
    }

    vec4 edge = vec4(rim.rgb, rim.a * covered);
    float alpha = paint.a * filled + edge.a * (1 - filled);
    result = vec4(mix(edge.rgb, paint.rgb, alpha > 0.0 ? paint.a * filled / alpha : 0.0), alpha);
}
