uniform sampler2D noiseMap;

// Smooth noise with the given number of cells for each metre. Returns four independent values.
vec4 noise(vec2 place, float cells)
{
    vec2 texel = place * cells;
    vec2 whole = floor(texel), part = texel - whole;
    return texture(noiseMap, (whole + part * part * (3 - 2 * part) + 0.5) / 256);
}
