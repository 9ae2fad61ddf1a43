namespace Borvane.Desktop.Drawing;

/// <summary>The settings of a quality.</summary>
/// <param name="Scale">The resolution of the scene relative to the window: lower is faster, higher has smoother edges.</param>
/// <param name="ShadowSize">The width of the shadow map in pixels; 0 for no shadows.</param>
/// <param name="Probes">The samples of the ambient occlusion for each pixel; 0 turns off all <see cref="LightEffects"/>.</param>
/// <param name="HasDetails">Whether grass and pebbles are drawn.</param>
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
