// The distance to the nearest edge between slowly moving Voronoi cells, for caustics on shallow water.
float net(vec2 p, float seconds)
{
    vec2 cell = floor(p), inner = p - cell;
    float nearest = 8, second = 8;
    for (int x = -1; x <= 1; x++)
        for (int y = -1; y <= 1; y++)
        {
            vec2 other = vec2(x, y);
            vec2 chance = texture(noiseMap, (cell + other + 0.5) / 256).xy;
            float off = length(other + 0.5 + 0.38 * sin(seconds + 6.2831853 * chance) - inner);
            second = min(second, max(nearest, off));
            nearest = min(nearest, off);
        }
    return second - nearest;
}

// Ripples that refract the light, with drifting caustics.
vec3 water(vec3 color, vec3 at, vec3 view, float shine, float sun, float seconds)
{
    vec2 drift = seconds * vec2(0.35, 0.22);
    vec4 slow = noise(at.xz + drift, 0.9);
    vec4 quick = noise(at.xz * vec2(1, 1.3) - drift * 1.7 + slow.xy * 0.8, 2.6);
    vec3 facing = normalize(vec3((slow.x + quick.x - 1) * 0.55, 1, (slow.y + quick.y - 1) * 0.55));

    float steep = pow(1 - clamp(dot(facing, view), 0.0, 1.0), 3.0);
    vec3 c = mix(color * (skyLight + sunLight * (0.25 + 0.45 * sun)) * (0.82 + 0.36 * slow.z), skyLight * 1.9, steep * shine * 0.8);
    c += sunLight * sun * shine * pow(clamp(dot(facing, normalize(sunDirection + view)), 0.0, 1.0), 90.0) * 1.4;

    float line = net(at.xz * 0.95 + drift * 0.6 + (quick.xy - 0.5) * 0.35, seconds * 0.9);
    float grain = fwidth(at.x) + fwidth(at.z);
    float lit = (1 - smoothstep(0.02, 0.11 + grain, line)) * smoothstep(0.25, 0.75, slow.w) / (1 + grain * 12);
    return mix(c, vec3(0.80, 0.92, 0.95) * (skyLight + sunLight * sun * 0.5), lit * 0.55);
}
