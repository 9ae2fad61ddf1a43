// Ripples that bend the light, and thin lines of foam that drift with them.
vec3 water(vec3 color, vec3 at, vec3 view, float shine, float sun, float seconds)
{
    vec2 drift = seconds * vec2(0.35, 0.22);
    vec4 slow = noise(at.xz + drift, 0.9);
    vec4 quick = noise(at.xz * vec2(1, 1.3) - drift * 1.7 + slow.xy * 0.8, 2.6);
    vec3 facing = normalize(vec3((slow.x + quick.x - 1) * 0.55, 1, (slow.y + quick.y - 1) * 0.55));

    float steep = pow(1 - clamp(dot(facing, view), 0.0, 1.0), 3.0);
    vec3 c = mix(color * (skyLight + sunLight * (0.25 + 0.45 * sun)) * (0.86 + 0.28 * slow.z), skyLight * 1.9, steep * shine * 0.8);
    c += sunLight * sun * shine * pow(clamp(dot(facing, normalize(sunDirection + view)), 0.0, 1.0), 90.0) * 1.4;

    float line = abs(slow.w * 0.6 + quick.w * 0.4 - 0.5);
    return mix(c, vec3(0.85, 0.92, 0.95) * (skyLight + sunLight * sun * 0.5), (1 - smoothstep(0.006, 0.022, line)) * 0.45);
}
