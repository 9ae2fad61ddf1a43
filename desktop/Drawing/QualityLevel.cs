namespace Borvane.Desktop.Drawing;

/// <summary>What a machine is asked to draw.</summary>
/// <param name="Scale">Size of the picture before it is fitted into the window: smaller is quicker, larger has smoother edges.</param>
/// <param name="ShadowSize">Pixels along the shadow map; 0 for no shadows.</param>
/// <param name="Probes">For each pixel, to find corners that the sky lights less; 0 leaves out all effects of light.</param>
/// <param name="HasDetails">Grass, pebbles.</param>
internal readonly record struct QualityLevel(float Scale, int ShadowSize, int Probes, bool HasDetails)
{
    private static readonly QualityLevel[] Levels =
    [
        new(0.5f, 0, 0, false),
        new(1, 1024, 0, false),
        new(1, 2048, 7, true),
        new(1.5f, 3072, 14, true),
    ];

    public bool HasEffects => Probes > 0;

    public static QualityLevel Of(int quality) => Levels[quality];
}
