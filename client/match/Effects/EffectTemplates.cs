namespace Borvane.Client.Match.Effects;

/// <summary>
/// The effects of heroes' moves, of hits and of states such as being stunned. The files of abilities and characters refer to them
/// by name.
/// </summary>
public static class EffectTemplates
{
    private const float Waist = 0.9f;

    /// <summary>The foot that kicks.</summary>
    private static readonly Vector3 Foot = new(-0.12f, 1.15f, 0.8f);

    private static readonly Color Dust = Color.Hex(0xE2D3B0);
    private static readonly Color Wind = Color.Hex(0xBFF4FF);
    private static readonly Color Fire = Color.Hex(0xFF9A2E);
    private static readonly Color Gold = Color.Hex(0xFFD84A);
    private static readonly Color Storm = Color.Hex(0xC77BFF);
    private static readonly Color Life = Color.Hex(0x7DFF8A);

    /// <summary>Dust from a foot that pushes off or a body that lands.</summary>
    private static readonly SparkBurst Puff = new()
    {
        Count = 9,
        Color = Dust.WithOpacity(0.55f),
        EndColor = Dust.WithOpacity(0),
        Cone = 85,
        Speed = new(0.8f, 3.4f),
        Seconds = new(0.3f, 0.6f),
        Size = new(0.25f, 0.5f),
        Growth = 2,
        Fall = -0.3f,
        Drag = 5,
        Trail = 0,
        IsGlowing = false,
    };

    private static readonly SparkBurst Blow = new()
    {
        Count = 16,
        Color = Color.White,
        EndColor = Gold.WithOpacity(0),
        Speed = new(5, 11),
        Seconds = new(0.1f, 0.24f),
        Size = new(0.1f, 0.2f),
        Fall = 0,
        Drag = 5,
        Trail = 0.06f,
    };

    private static readonly SparkBurst Star = new()
    {
        Count = 1,
        Color = Gold,
        EndColor = Gold.WithOpacity(0),
        Speed = Vector2.Zero,
        Seconds = new(0.28f),
        Size = new(0.2f),
        Growth = 0.2f,
        Fall = 0,
        Trail = 0,
    };

    private static readonly SparkBurst Breath = new()
    {
        Count = 1,
        Color = Life.WithOpacity(0.9f),
        EndColor = Life.WithOpacity(0),
        Cone = 30,
        Speed = new(0.8f, 1.6f),
        Seconds = new(0.5f, 0.9f),
        Size = new(0.1f, 0.18f),
        Fall = 0,
        Drag = 0,
        Trail = 0.05f,
    };

    public static IReadOnlyList<Template> All { get; } =
    [
        Make("effect_puff", effect => effect.Sparks(Puff, new(0, 0.1f, 0))),
        Make("effect_blow", effect => effect.Sparks(Blow, new(0, 1.1f, 0))),
        Make("effect_storm", effect => effect.Sparks(Blow with { Color = Storm, EndColor = Storm.WithOpacity(0), Speed = new(2, 5) }, new(0, 1.1f, 0))),
        Make("effect_roll", effect => effect.Sparks(Puff with { Count = 2 }, new(0, 0.1f, -0.2f), 22)),
        Make("effect_dash", effect =>
        {
            effect.Sparks(Puff with { Count = 3 }, new(0, 0.1f, -0.2f), 30);
            effect.Trail(new(0, 1.45f, 0), 0.22f, Wind.WithOpacity(0.8f), 0.16f);
            effect.Trail(new(0.28f, Waist, 0), 0.14f, Wind.WithOpacity(0.7f), 0.22f);
            effect.Trail(new(-0.28f, Waist, 0), 0.14f, Wind.WithOpacity(0.7f), 0.22f);
        }),
        Make("effect_charge", effect =>
        {
            effect.Sparks(Puff with { Count = 4, Size = new(0.35f, 0.7f) }, new(0, 0.1f, -0.3f), 34);
            effect.Trail(new(0.42f, 1.2f, 0.2f), 0.2f, Gold.WithOpacity(0.8f), 0.2f);
            effect.Trail(new(-0.42f, 1.2f, 0.2f), 0.2f, Gold.WithOpacity(0.8f), 0.2f);
        }),
        Make("effect_kick", effect =>
        {
            effect.Sparks(Blow with { Count = 2, Color = Gold, EndColor = Fire.WithOpacity(0), Speed = new(0.5f, 2) }, Foot, 50);
            effect.Trail(Foot, 0.34f, Fire.WithOpacity(0.95f), 0.22f);
        }),
        Make("effect_stunned", effect =>
        {
            for (var star = 0; star < 3; star++)
            {
                var (sin, cos) = MathF.SinCos(star * MathF.Tau / 3);
                effect.Sparks(Star, new(0.38f * sin, 2.0f, 0.38f * cos), 40);
            }
        }, float.PositiveInfinity, turn: 420),
        Make("effect_regeneration", effect => effect.Sparks(Breath, new(0.35f, 0.4f, 0), 20), float.PositiveInfinity, turn: 560),
    ];

    private static Template Make(string name, Action<EffectBuilder> build, float seconds = 0.1f, float turn = 0) => new(name, effect =>
    {
        var builder = new EffectBuilder(effect);
        build(builder);
        effect.Add(new EffectView { Vfx = effect.Add(builder.Finish()), Seconds = seconds, Turn = turn });
    });
}
