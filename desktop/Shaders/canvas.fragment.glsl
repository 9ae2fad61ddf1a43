// Boxes and pictures with round corners, and letters from their distance field; all sharp at any size.
in vec2 at;
in vec4 color;
in vec4 rim;
in vec4 shape; // box: half size, corner, rim width, or -1 for a picture; letter: -1, rim width in the field, pixels of the field to a pixel
out vec4 result;
uniform sampler2D letters;
uniform sampler2D picture;

void main()
{
    float filled, covered;
    vec4 paint = color;
    if (shape.x < 0.0)
    {
        float field = texture(letters, at).r;
        filled = clamp((field - 0.5) * shape.z + 0.5, 0.0, 1.0);
        covered = clamp((field - 0.5 + shape.y) * shape.z + 0.5, 0.0, 1.0);
    }
    else
    {
        vec2 off = abs(at) - shape.xy + shape.z;
        float beyond = length(max(off, 0.0)) + min(max(off.x, off.y), 0.0) - shape.z;
        covered = clamp(0.5 - beyond, 0.0, 1.0);
        filled = shape.w > 0.0 ? clamp(0.5 - beyond - shape.w, 0.0, 1.0) : covered;
        if (shape.w < 0.0)
            paint *= texture(picture, 0.5 + vec2(at.x, -at.y) / shape.xy * 0.5);
    }

    vec4 edge = vec4(rim.rgb, rim.a * covered);
    float alpha = paint.a * filled + edge.a * (1 - filled);
    result = vec4(mix(edge.rgb, paint.rgb, alpha > 0.0 ? paint.a * filled / alpha : 0.0), alpha);
}
