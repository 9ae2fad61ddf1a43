using Borvane.Client.Match.Weapons;

namespace Borvane.Client.Match.Shots;

/// <summary>Shows the muzzle flash, the smoke and the case of a shot, in the sizes that its weapon has.</summary>
internal static class MuzzleFlash
{
    private const float Seconds = 0.055f;

    private static readonly Color White = Color.Hex(0xFFF4CF);
    private static readonly Color Fire = Color.Hex(0xFF9A2E);
    private static readonly Color Brass = Color.Hex(0xE2B04A);
    private static readonly Color Smoke = Color.Hex(0xD8D2C6);

    public static void Throw(SparkList sparks, WeaponFeel feel, Vector3 muzzle, Vector3 forward)
    {
        // A glow on everything around, a ball of fire, and tongues of fire out of it.
        sparks.Throw(muzzle, forward, Ball(feel.Flash * 3.2f, Fire.WithOpacity(0.30f)));
        sparks.Throw(muzzle + forward * feel.Flash * 0.3f, forward, Ball(feel.Flash, White));
        sparks.Throw(muzzle, forward, new()
        {
            Count = feel.FlashTongues,
            Color = White,
            EndColor = Fire.WithOpacity(0),
            Cone = feel.FlashCone,
            Speed = new Vector2(0.55f, 1.1f) * feel.FlashLength / Seconds,
            Seconds = new(Seconds * 0.8f, Seconds * 1.5f),
            Size = new Vector2(0.22f, 0.4f) * feel.Flash,
            Fall = 0,
            Drag = 8,
            Trail = Seconds,
        });
        sparks.Throw(muzzle, forward, new()
        {
            Count = feel.Smoke,
            Color = Smoke.WithOpacity(0.17f),
            EndColor = Smoke.WithOpacity(0),
            Cone = feel.FlashCone + 14,
            Speed = new Vector2(1, 8) * feel.FlashLength,
            Seconds = new(0.3f, 0.9f),
            Size = new Vector2(0.35f, 0.7f) * feel.Flash,
            Growth = 3,
            Fall = -0.7f,
            Drag = 6,
            Trail = 0,
            IsGlowing = false,
        });
        if (feel.Case > 0)
            ThrowCase(sparks, feel, muzzle, forward);
    }

    private static SparkBurst Ball(float size, Color color) => new()
    {
        Count = 1,
        Color = color,
        EndColor = Fire.WithOpacity(0),
        Speed = Vector2.Zero,
        Seconds = new(Seconds),
        Size = new(size),
        Growth = 0.7f,
        Fall = 0,
        Trail = 0,
    };

    /// <summary>Throws the case out to the right. It falls to the ground and lies there for a moment.</summary>
    private static void ThrowCase(SparkList sparks, WeaponFeel feel, Vector3 muzzle, Vector3 forward)
    {
        var right = Vector3.Cross(Vector3.UnitY, forward);
        sparks.Throw(muzzle - forward * 0.35f, right + Vector3.UnitY * 1.2f, new()
        {
            Count = 1,
            Color = Brass,
            EndColor = Brass.WithOpacity(0.6f),
            Cone = 14,
            Speed = new(2.4f, 3.4f),
            Seconds = new(0.7f, 1),
            Size = new(feel.Case),
            Growth = 1,
            Fall = 11,
            Drag = 0.6f,
            Trail = 0.02f,
            IsGlowing = false,
        });
    }
}
