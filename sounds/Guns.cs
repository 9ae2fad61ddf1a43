using Borvane.Sounds.Synthesis;
using static Borvane.Sounds.Materials;
using static Borvane.Sounds.Synthesis.Wave;

namespace Borvane.Sounds;

/// <summary>
/// A toy gun with a real firecracker in it: an air blast with a crack on top, the wooden knock of its body, the air tail, and the
/// mechanism. Families of weapons differ in the strength and length of each.
/// </summary>
internal sealed record Gun(string Family, float Loudness)
{
    public static readonly Gun[] All =
    [
        new("pistol_semiautohandgun", -16),
        new("pistol_revolver", -14)
        {
            Push = 1, CrackHertz = 1100, Crack = 0.05f, Body = new(220, 587), Air = 0.75f, Weight = 0.7f, Clack = 0.24f, ClackHertz = 1250,
        },
        new("shotgun_sawedoff", -13)
        {
            Push = 1.7f, CrackHertz = 700, Crack = 0.07f, Body = new(165, 440), Wood = 0.8f, Bright = 5500,
            Air = 0.85f, Weight = 1, SecondBarrel = 0.014f, ClackGain = 0,
        },
        new("shotgun_semiauto", -14)
        {
            Push = 1.3f, CrackHertz = 850, Crack = 0.055f, Body = new(196, 494), Bright = 6000,
            Air = 0.65f, Weight = 0.8f, Clack = 0.16f, ClackHertz = 950, ClackGain = 0.3f,
        },
        new("assaultrifle_fullauto", -16.5f)
        {
            Push = 0.7f, CrackHertz = 1300, Crack = 0.03f, Body = new(294, 740), Air = 0.3f, Weight = 0.45f, Clack = 0.075f, ClackHertz = 1500,
        },
        new("assaultrifle_semiauto", -15)
        {
            Push = 0.6f, CrackHertz = 1900, Crack = 0.04f, Body = new(370, 988), Wood = 0.8f, Bright = 9000,
            Air = 0.55f, Weight = 0.45f, Clack = 0.1f, ClackHertz = 1700,
        },
        new("machinegun_light", -16)
        {
            Push = 1.1f, CrackHertz = 900, Crack = 0.03f, Body = new(185, 466), Bright = 5000,
            Air = 0.28f, Weight = 0.8f, Clack = 0.06f, ClackHertz = 800, ClackGain = 0.3f,
        },
        new("machinegun_sub", -18.5f)
        {
            Push = 0.35f, CrackHertz = 2000, Crack = 0.02f, Body = new(494, 1175),
            Air = 0.19f, Weight = 0.12f, Clack = 0.04f, ClackHertz = 2500, ClackGain = 0.2f,
        },
        new("sniperrifle_awp", -12)
        {
            Push = 1.8f, CrackHertz = 1300, Crack = 0.09f, Body = new(147, 440), Wood = 0.6f, Bright = 9500,
            Air = 1.2f, Weight = 1.1f, Clack = 0.55f, ClackHertz = 1300, ClackGain = 0.1f,
        },
        new("sniperrifle_marker", -13.5f)
        {
            Push = 1, CrackHertz = 1700, Crack = 0.06f, Body = new(220, 659), Wood = 0.7f, Bright = 9000,
            Air = 0.8f, Weight = 0.7f, Clack = 0.2f, ClackHertz = 1600,
        },
    ];

    /// <summary>The names of the rarities, the most common first.</summary>
    public static readonly string[] Rarities = ["normal", "powerful", "zarvik"];

    /// <summary>Duration of the air blast in milliseconds: larger barrels take longer.</summary>
    public float Push { get; init; } = 0.5f;

    /// <summary>The crack: its lowest frequency, and its seconds.</summary>
    public float CrackHertz { get; init; } = 1500;

    /// <inheritdoc cref="CrackHertz"/>
    public float Crack { get; init; } = 0.035f;

    /// <summary>The knock of the body: its two frequencies, and its volume.</summary>
    public Vector2 Body { get; init; } = new(330, 880);

    /// <inheritdoc cref="Body"/>
    public float Wood { get; init; } = 1;

    /// <summary>The air tail: its highest frequency at the start, and its seconds.</summary>
    public float Bright { get; init; } = 7500;

    /// <inheritdoc cref="Bright"/>
    public float Air { get; init; } = 0.5f;

    /// <summary>The volume of a deep thump below the rest: small weapons have hardly any.</summary>
    public float Weight { get; init; } = 0.25f;

    /// <summary>The clack of the mechanism: its time in seconds, its frequency and its volume.</summary>
    public float Clack { get; init; } = 0.09f;

    /// <inheritdoc cref="Clack"/>
    public float ClackHertz { get; init; } = 1900;

    /// <inheritdoc cref="Clack"/>
    public float ClackGain { get; init; } = 0.15f;

    /// <summary>Seconds until the second barrel fires; 0 when there is none.</summary>
    public float SecondBarrel { get; init; }

    /// <param name="rarity">
    /// An index of <see cref="Rarities"/>. Rarer weapons sound more compressed, but hardly louder. The rarest has a ringing
    /// chord.
    /// </param>
    public Wave Shoot(Dice dice, int rarity)
    {
        var length = MathF.Max(Air * 1.3f, ClackGain > 0 ? Clack + 0.1f : 0);
        var crack = Noise(dice, Crack * 1.5f).HighPass(dice.Around(CrackHertz, 0.1f)).Struck(0, Crack);
        var shot = Bang(dice, length).Reflected(dice);
        if (SecondBarrel > 0)
            shot.Add(shot.Copy(), 0.8f, dice.Around(SecondBarrel, 0.3f)).Add(crack, 0.5f, SecondBarrel);

        if (rarity == 2)
        {
            var ring = Ring(length, (D5, length, 0.5f), (A5 * 1.003f, length * 0.8f, 0.35f), (D6 * 0.998f, length * 0.6f, 0.3f), (D7, length * 0.3f, 0.2f));
            shot.Add(ring.Struck(0.004f, 5), 0.3f);
        }

        // The crack is added after the saturation, so that it stays sharp.
        shot.Driven(rarity == 0 ? 2 : 3.5f).Add(crack, 0.9f).LowPass(9000);
        if (ClackGain > 0)
            shot.Add(Latch(dice, dice.Around(ClackHertz), 0.05f), ClackGain, dice.Around(Clack));

        return shot.Finished(Loudness + rarity * 0.7f);
    }

    private Wave Bang(Dice dice, float length)
    {
        var knock = Noise(dice, 0.2f).Struck(0, 0.09f);
        return Silence(length)
            .Add(Blast(dice.Around(Push, 0.1f) / 1000), 1.2f)
            .Add(knock.Copy().BandPass(dice.Around(Body.X, 0.02f), 7), 9 * Wood)
            .Add(knock.BandPass(dice.Around(Body.Y, 0.02f), 7), 5 * Wood)
            .Add(Noise(dice, length).LowPass(dice.Around(Bright, 0.1f), 1400, Air * 0.35f).HighPass(140).Struck(0.001f, dice.Around(Air)), 0.85f)
            .Add(Glide(0.2f, 190, 68, 0.03f).Struck(0.002f, 0.12f), Weight * 0.7f);
    }
}
