// Scattered round stones: how much a stone covers a point, and its brightness.
vec4 pebbles(vec2 p)
{
    vec2 cell = floor(p * 2.6);
    vec4 chance = texture(noiseMap, (cell + 0.5) / 256);
    float reach = length(p * 2.6 - cell - mix(vec2(0.3), vec2(0.7), chance.xy));
    return vec4(1 - smoothstep(0.10, 0.17, reach + (1 - chance.z) * 0.12), chance.w, 0, 0);
}

// Paints the ground: the weights are the shares of earth, stone and meadow, noise adds edges and grain.
vec3 groundPaint(vec3 at, vec3 weights)
{
    vec2 p = at.xz;
    vec4 wide = noise(p, 0.09);
    vec4 near = noise(p, 0.55);
    vec4 fine = noise(p + wide.xy, 2.3);
#if QUALITY > 0
    vec4 grain = noise(p, 9.0);
#else
    vec4 grain = vec4(0.5);
#endif

    // Grass in large soft patches, with strokes like blades.
    vec3 grass = mix(vec3(0.088, 0.205, 0.062), vec3(0.205, 0.320, 0.088), smoothstep(0.25, 0.75, wide.x * 0.65 + near.x * 0.35));
    grass = mix(grass, vec3(0.305, 0.372, 0.115), smoothstep(0.45, 0.9, weights.b + (near.y - 0.5) * 0.8));
    grass *= 0.84 + 0.20 * fine.x + 0.16 * grain.x;

    // Trodden earth, with irregular edges and overhanging grass.
    float torn = weights.r + (near.z - 0.5) * 0.30 + (fine.y - 0.5) * 0.24 + (grain.w - 0.5) * 0.10;
    float earth = smoothstep(0.485, 0.515, torn);
    float lip = smoothstep(0.36, 0.47, torn) * (1 - earth);
    vec3 soil = mix(vec3(0.360, 0.240, 0.122), vec3(0.470, 0.335, 0.180), smoothstep(0.4, 1.1, torn + (wide.z - 0.5) * 0.5));
    soil *= (0.90 + 0.12 * fine.z + 0.08 * grain.y) * mix(0.62, 1.0, smoothstep(0.50, 0.62, torn));
    vec4 stones = pebbles(p);
    soil = mix(soil, soil * (0.75 + 0.65 * stones.y), stones.x * smoothstep(0.35, 0.75, near.w) * 0.7);

    vec3 color = mix(grass * (1 + 0.22 * lip), soil, earth);

    // Paving: rows of stones with round edges, each with its own brightness, worn at the border.
    float paved = smoothstep(0.44, 0.52, weights.g + (fine.y - 0.5) * 0.35);
    if (paved > 0.0)
    {
        const vec2 size = vec2(1.15, 0.74);
        vec2 row = p / size;
        row.x += 0.5 * mod(floor(row.y), 2.0) + 0.10 * near.x;
        vec2 cell = floor(row), off = (row - cell - 0.5) * size;
        vec4 chance = texture(noiseMap, (cell + 0.5) / 256);
        vec2 beyond = abs(off) - size / 2 + 0.15;
        float rim = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - 0.12 + (grain.x - 0.5) * 0.02;
        vec3 stone = mix(vec3(0.300, 0.272, 0.240), vec3(0.385, 0.345, 0.292), chance.x) * (0.92 + 0.16 * grain.w);
        // Worn edges are lighter on one side and darker on the other.
        stone *= 1 + 0.16 * smoothstep(-0.09, -0.01, rim) * clamp(dot(off, vec2(-2.4, 2.0)), -1.0, 1.0);
        color = mix(color, mix(stone, vec3(0.205, 0.185, 0.140), smoothstep(-0.015, 0.015, rim)), paved);
    }

    return color;
}
