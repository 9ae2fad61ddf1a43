// Converts linear light to screen colours: a filmic curve, warm highlights, cool shadows.
vec3 grade(vec3 light)
{
    vec3 x = light * 0.80;
    vec3 c = clamp((x * (2.51 * x + 0.03)) / (x * (2.43 * x + 0.59) + 0.14), 0.0, 1.0);
    c = pow(c, vec3(1.0 / 2.2));
    float bright = dot(c, vec3(0.3, 0.59, 0.11));
    c = mix(vec3(bright), c, 1.16);
    return mix(c * vec3(0.95, 0.98, 1.06), c * vec3(1.04, 1.01, 0.95), smoothstep(0.15, 0.8, bright));
}
