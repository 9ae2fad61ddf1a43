// Paints the ground: the weights say how much earth, stone and meadow a place has; noise gives their edges and grain.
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

    // Grass in broad soft patches, with strokes of blades.
    vec3 grass = mix(vec3(0.115, 0.245, 0.060), vec3(0.255, 0.375, 0.085), smoothstep(0.25, 0.75, wide.x * 0.65 + near.x * 0.35));
    grass = mix(grass, vec3(0.360, 0.420, 0.105), smoothstep(0.45, 0.9, weights.b + (near.y - 0.5) * 0.8));
    grass *= 0.84 + 0.20 * fine.x + 0.16 * grain.x;

    // Trodden earth: its edge is torn by noise, and a darker lip of grass hangs over it.
    float torn = weights.r + (near.z - 0.5) * 0.34 + (fine.y - 0.5) * 0.26;
    float earth = smoothstep(0.47, 0.53, torn);
    float lip = smoothstep(0.30, 0.47, torn) * (1 - earth);
    vec3 soil = mix(vec3(0.400, 0.250, 0.112), vec3(0.520, 0.355, 0.172), smoothstep(0.4, 1.1, torn + (wide.z - 0.5) * 0.5));
    soil *= 0.88 + 0.14 * fine.z + 0.12 * grain.y;
    float pebble = smoothstep(0.80, 0.88, grain.z * 0.75 + near.w * 0.25);
    soil = mix(soil, vec3(0.53, 0.43, 0.30), pebble * 0.55);

    vec3 color = mix(grass * (1 - 0.30 * lip), soil, earth);

    // Paving: rows of stones, each with a tone of its own, worn away at the rim.
    float paved = smoothstep(0.44, 0.52, weights.g + (fine.y - 0.5) * 0.35);
    if (paved > 0.0)
    {
        vec2 row = p / vec2(0.95, 0.62);
        row.x += 0.5 * mod(floor(row.y), 2.0) + 0.12 * near.x;
        vec2 cell = floor(row), inner = abs(fract(row) - 0.5) * vec2(0.95, 0.62);
        float joint = smoothstep(0.02, 0.055, min(0.475 - inner.x, 0.31 - inner.y) + (grain.x - 0.5) * 0.02);
        float tone = texture(noiseMap, (cell + 0.5) / 256).x;
        vec3 stone = mix(vec3(0.315, 0.290, 0.265), vec3(0.475, 0.425, 0.360), tone) * (0.9 + 0.2 * grain.w);
        color = mix(color, mix(vec3(0.20, 0.175, 0.115), stone, joint), paved);
    }

    return color;
}
