// Screen-space ambient occlusion: how much of the sky each point sees, from the depths around it.
in vec2 at;
out vec4 result;
uniform sampler2D depthMap;
uniform mat4 viewProjection;
uniform mat4 fromScreen;
uniform vec3 eye;

vec3 placeAt(vec2 point)
{
    vec4 p = fromScreen * vec4(vec3(point, texture(depthMap, point).r) * 2 - 1, 1);
    return p.xyz / p.w;
}

void main()
{
    vec3 place = placeAt(at);
    vec3 facing = normalize(cross(dFdx(place), dFdy(place)));
    if (dot(facing, eye - place) < 0)
        facing = -facing;

    float turn = 6.2831853 * fract(52.9829189 * fract(dot(floor(gl_FragCoord.xy), vec2(0.06711056, 0.00583715))));
    float hidden = 0;
    for (int i = 0; i < SAMPLES; i++)
    {
        float angle = turn + float(i) * 2.3999632;
        float reach = 0.9 * sqrt((float(i) + 0.5) / SAMPLES);
        vec3 probe = place + facing * (0.08 + reach * 0.6) + vec3(cos(angle), 0.3 * sin(angle * 1.7), sin(angle)) * reach;
        vec4 seen = viewProjection * vec4(probe, 1);
        vec3 found = placeAt(seen.xy / seen.w * 0.5 + 0.5);
        float nearer = distance(eye, probe) - distance(eye, found);
        hidden += step(0.05, nearer) * smoothstep(2.2, 0.4, nearer);
    }
    result = vec4(1 - hidden / SAMPLES);
}
