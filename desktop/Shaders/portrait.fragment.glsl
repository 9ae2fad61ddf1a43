// Cuts a model out of its background, at half the size, with a dark outline, and upside down like pictures from files.
in vec2 at;
out vec4 result;
uniform sampler2D source;
uniform vec2 texel; // size of a pixel of the source
uniform float rim; // width of the outline in pixels of the source

void main()
{
    vec2 place = vec2(at.x, 1.0 - at.y);
    vec3 color = vec3(0);
    float own = 0.0, near = 0.0;
    for (int i = 0; i < 4; i++)
    {
        vec4 seen = texture(source, place + texel * vec2(i % 2 == 0 ? -0.5 : 0.5, i < 2 ? -0.5 : 0.5));
        color += seen.rgb * seen.a;
        own += seen.a * 0.25;
    }

    for (int i = 0; i < 24; i++)
    {
        float angle = float(i) * 0.2617994;
        vec2 way = vec2(cos(angle), sin(angle)) * texel * rim;
        near = max(near, max(texture(source, place + way).a, texture(source, place + way * 0.5).a));
    }

    const vec3 ink = vec3(0.102, 0.125, 0.212);
    near = max(near, own);
    result = vec4(mix(ink, own > 0.0 ? color * 0.25 / own : ink, own), near);
}
