#include light
#include grade
#ifdef DIRECT
#include storm
#endif
#ifdef GROUND
#include ground
#endif
#ifdef WATER
#include water
#endif

in vec3 place;
in vec3 still;
in vec3 normal;
in vec3 paint;
in vec4 surface;
in vec4 overlay;
in vec4 traits;
out vec4 result;

#if !defined(GROUND) && !defined(SKINNED) && !defined(WATER)
uniform vec4 sights[SIGHTS]; // direction to each character; a point is in front of it if dot(point.xz, direction.xz) < w
uniform float sightCount;
uniform float foot;
#endif

void main()
{
    float solid = traits.x;
#if !defined(GROUND) && !defined(SKINNED) && !defined(WATER)
    if (place.y > foot)
    {
        solid = min(solid, traits.w);
        for (int i = 0; traits.z > 0.0 && i < int(sightCount); i++)
        {
            vec3 aside = cross(place - eye, sights[i].xyz);
            if (dot(place.xz, sights[i].xz) < sights[i].w)
                solid = min(solid, smoothstep(1.2, 1.9, dot(aside, aside)));
        }
    }
#endif

    // Transparent objects skip pixels in a fine pattern, so they need no sorting and shadows stay correct.
    if (solid < 0.99)
    {
        float pattern = fract(52.9829189 * fract(dot(floor(gl_FragCoord.xy), vec2(0.06711056, 0.00583715))));
        if (pattern >= solid)
            discard;
    }

    vec3 facing = normalize(normal);
    vec3 view = normalize(eye - place);
#ifdef GROUND
    vec3 color = groundPaint(place, sqrt(paint));
#else
    vec3 color = paint;
#endif
    float leaf = step(0.01, surface.z);
#if QUALITY > 1 && !defined(GROUND) && !defined(SKINNED) && !defined(WATER)
    // Brush strokes on all static objects. On leaves they also change the light.
    // Two layers with different slopes, so that steep sides show no streaks.
    float cells = mix(1.3, 5.5, leaf);
    vec4 touch = noise(still.xz + still.y * vec2(0.9, 0.6), cells) + noise(still.zx + still.y * vec2(-0.7, 1.1), cells);
    touch = clamp((touch - 1) * 0.75 + 0.5, 0.0, 1.0);
    color *= mix(0.92 + 0.16 * touch.x, 0.70 + 0.60 * touch.x, leaf);
    facing = normalize(facing + (touch.yzw - 0.5) * 1.1 * leaf);
#endif

    // The shadows of clouds move over the ground.
    float cloud = 1.0;
#if QUALITY > 1
    cloud = 1.0 - 0.24 * smoothstep(0.52, 0.72, noise(place.xz + times.x * vec2(1.1, 0.5), 0.028).w);
#endif

    float slope = dot(facing, sunDirection);
    float direct = clamp(mix(slope, slope * 0.75 + 0.25, leaf), 0.0, 1.0) * sunlight(place, facing) * cloud;
#ifdef WATER
    vec3 c = water(color, place, view, surface.w, direct, times.x);
#else
    vec3 light = mix(bounceLight, skyLight, facing.y * 0.5 + 0.5) + sunLight * direct;
#ifdef SKINNED
    // Some extra light makes characters stand out, also in the shade.
    light += skyLight * 0.55;
#endif

    vec3 c = color * light;
    float edge = pow(1.0 - clamp(dot(facing, view), 0.0, 1.0), 3.0) * clamp(facing.y * 0.5 + 0.6, 0.0, 1.0);
    c += (color * 0.7 + 0.05) * skyLight * edge * (0.6 + 2.2 * traits.y);
    c += sunLight * direct * surface.w * pow(clamp(dot(facing, normalize(sunDirection + view)), 0.0, 1.0), 40.0) * 0.5;
#endif
    c = mix(c, paint * 3.5, surface.y);
#ifdef WATER
    c = mix(c, overlay.rgb, overlay.a);
#else
    // Lit like paint, so that the shape of a flashing character stays visible.
    c = mix(c, overlay.rgb * (0.15 + light * 0.5), overlay.a);
#endif

    float far = 1.0 - exp(-max(0.0, distance(eye, place) - haze.w) * times.y);
    c = mix(c, haze.rgb, far * 0.8);
#ifdef DIRECT
    result = vec4(grade(storm(c, place.xz) * 0.88), 1);
#else
    // No outlines on transparent objects, as they would fill the skipped pixels.
    result = vec4(c, traits.y * step(0.99, solid));
#endif
}
