layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec3 vertexNormal;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in vec4 vertexSurface;
layout(location = 4) in vec4 vertexBones;
layout(location = 5) in vec4 vertexWeights;
layout(location = 6) in vec4 worldX;
layout(location = 7) in vec4 worldY;
layout(location = 8) in vec4 worldZ;
layout(location = 9) in vec4 instanceTint;
layout(location = 10) in vec4 instanceOverlay;
layout(location = 11) in vec4 instanceTraits;

uniform mat4 viewProjection;
uniform vec2 wind; // strength in metres, time in seconds

#ifdef SKINNED
uniform vec4 bones[144];
#endif

#ifndef DEPTH
out vec3 place;
out vec3 still; // the position without wind, for patterns that must not move on the surface
out vec3 normal;
out vec3 paint;
out vec4 surface;
out vec4 overlay;
out vec4 traits; // opacity, outline, may hide a character, opacity above the foot
#endif

vec3 apply(vec4 x, vec4 y, vec4 z, vec4 v)
{
    return vec3(dot(x, v), dot(y, v), dot(z, v));
}

void main()
{
    vec4 position = vec4(vertexPosition, 1);
    vec4 direction = vec4(vertexNormal, 0);
#ifdef SKINNED
    vec4 x = vec4(0), y = vec4(0), z = vec4(0);
    for (int i = 0; i < 4; i++)
    {
        int bone = int(vertexBones[i]) * 3;
        x += vertexWeights[i] * bones[bone];
        y += vertexWeights[i] * bones[bone + 1];
        z += vertexWeights[i] * bones[bone + 2];
    }
    position = vec4(apply(x, y, z, position), 1);
    direction = vec4(apply(x, y, z, direction), 0);
#endif

    vec3 world = apply(worldX, worldY, worldZ, position);
#ifndef DEPTH
    still = world;
#endif
    float gust = sin(wind.y * 1.7 + world.x * 0.35 + world.z * 0.21) + 0.5 * sin(wind.y * 4.3 + world.x * 1.9 - world.z * 1.3);
    world.xz += vertexSurface.z * wind.x * gust * vec2(1, 0.6);
    gl_Position = viewProjection * vec4(world, 1);

#ifndef DEPTH
    place = world;
    normal = apply(worldX, worldY, worldZ, direction);
    // Colours are mixed in linear space, not in that of the screen.
    vec3 own = vertexColor.rgb * vertexColor.rgb;
    paint = own * mix(vec3(1), instanceTint.rgb * instanceTint.rgb, vertexSurface.x);
    surface = vertexSurface;
    overlay = vec4(instanceOverlay.rgb * instanceOverlay.rgb, instanceOverlay.a);
    traits = vec4(instanceTint.a, instanceTraits.xyz);
#endif
}
