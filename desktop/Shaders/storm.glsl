uniform vec4 stormRing; // centre x and z, radius, 1 if visible
uniform vec3 stormColor;
uniform vec3 stormWall;
uniform float stormTime;

// Tints everything outside the safe zone, and draws the glowing wall of the storm.
vec3 storm(vec3 c, vec2 place)
{
    if (stormRing.w <= 0)
        return c;

    float beyond = distance(place, stormRing.xy) - stormRing.z;
    float cloud = noise(place + stormTime * vec2(1.4, 1.1), 0.18).x * 0.6 + noise(place - stormTime * 0.8, 0.5).y * 0.4;
    float inside = smoothstep(0.0, 1.2, beyond + cloud * 1.2);
    float bright = dot(c, vec3(0.3, 0.59, 0.11));
    vec3 dimmed = 0.72 * mix(bright * mix(vec3(1), stormColor * 3, 0.75), c, 0.25);
    c = mix(c, mix(dimmed, stormColor * (0.25 + 0.8 * cloud), 0.34 + 0.26 * smoothstep(0.0, 30.0, beyond)), inside * 0.88);
    return c + stormWall * (1.6 * exp(-abs(beyond) * 3.2) + 0.22 * exp(-abs(beyond) * 0.7));
}
