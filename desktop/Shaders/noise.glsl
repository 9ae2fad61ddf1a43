uniform sampler2D noiseMap;

// Smooth chance with a number of cells to a metre; four independent values.
vec4 noise(vec2 place, float cells)
{
    vec2 texel = place * cells;
    vec2 whole = floor(texel), part = texel - whole;
    return texture(noiseMap, (whole + part * part * (3 - 2 * part) + 0.5) / 256);
}
