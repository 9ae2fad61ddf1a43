using Borvane.Sounds.Synthesis;
using static Borvane.Sounds.Materials;
using static Borvane.Sounds.Synthesis.Wave;

namespace Borvane.Sounds;

/// <summary>Handling weapons, hits, projectiles and explosions.</summary>
internal static class Combat
{
    public static Wave Reload(Dice dice) => Silence(0.8f)
        .Add(Latch(dice, 1500, 0.06f), 0.6f)
        .Add(Whoosh(dice, 0.22f, 500, 1800), 0.35f, 0.07f)
        .Add(Latch(dice, 900, 0.09f), 1, 0.4f)
        .Add(Wood(dice, 310, 0.1f), 0.5f, 0.405f)
        .Finished(-24);

    /// <summary>Played when the reload ends.</summary>
    public static Wave Ready(Dice dice) => Silence(0.3f)
        .Add(Latch(dice, 1900, 0.04f), 0.7f)
        .Add(Latch(dice, 1300, 0.08f), 1, 0.065f)
        .Add(Wood(dice, 440, 0.08f), 0.4f, 0.065f)
        .Finished(-22);

    public static Wave Empty(Dice dice) => Silence(0.15f)
        .Add(Latch(dice, 2300, 0.03f), 0.8f)
        .Add(Latch(dice, 1700, 0.03f), 0.5f, 0.035f)
        .Finished(-25);

    public static Wave Swap(Dice dice) => Silence(0.36f)
        .Add(Whoosh(dice, 0.22f, 600, 2600, 0.6f), 0.7f)
        .Add(Thud(dice, 160, 0.08f), 0.6f, 0.14f)
        .Add(Latch(dice, 1400, 0.08f), 0.7f, 0.15f)
        .Finished(-24);

    /// <summary>A cork on felt, with a bright attack that is heard over the player's own gun.</summary>
    public static Wave HitGiven(Dice dice) => Silence(0.14f)
        .Add(Noise(dice, 0.08f).BandPass(2800, 1).Struck(0.0005f, 0.06f), 1.2f)
        .Add(Noise(dice, 0.14f).Struck(0, 0.1f).BandPass(dice.Around(740, 0.04f), 6), 5)
        .Add(Wood(dice, dice.Around(1175, 0.02f), 0.1f), 0.5f)
        .Driven(2.5f)
        .Finished(-19);

    public static Wave HitTaken(Dice dice) => Silence(0.25f)
        .Add(Thud(dice, 100, 0.2f))
        .Add(Noise(dice, 0.15f).BandPass(1300, 0.8f).Struck(0.0005f, 0.13f), 1.1f)
        .Add(Wood(dice, 240, 0.12f), 0.5f)
        .Driven(2.5f)
        .Finished(-18);

    public static Wave CriticalGiven(Dice dice) => Silence(0.5f)
        .Add(HitGiven(dice), 3)
        .Add(Bell(dice, D6, 0.4f), 0.5f, 0.004f)
        .Add(Bell(dice, A6, 0.3f), 0.3f, 0.03f)
        .Finished(-17.5f);

    public static Wave CriticalTaken(Dice dice) => Silence(0.4f)
        .Add(HitTaken(dice), 2)
        .Add(Tin(dice, 520, 0.3f), 0.35f, 0.005f)
        .Add(Glide(0.35f, 240, 60, 0.12f).Struck(0.002f, 0.3f), 0.5f)
        .Finished(-17);

    public static Wave ArmourGiven(Dice dice) => Silence(0.25f)
        .Add(Tin(dice, dice.Around(1450, 0.08f), 0.18f))
        .Add(Noise(dice, 0.02f).HighPass(3000).Struck(0, 0.012f), 0.6f)
        .Finished(-19.5f);

    public static Wave ArmourTaken(Dice dice) => Silence(0.3f)
        .Add(Tin(dice, dice.Around(620, 0.06f), 0.22f))
        .Add(Thud(dice, 120, 0.12f), 0.8f)
        .Finished(-18.5f);

    /// <summary>A plate that bursts: an impact, then scattering pieces.</summary>
    public static Wave ArmourBreak(Dice dice) => Silence(0.9f)
        .Add(Thud(dice, 110, 0.2f).Driven(2.5f))
        .Add(Noise(dice, 0.15f).HighPass(2200).Struck(0, 0.12f), 0.7f)
        .Add(Tin(dice, 780, 0.35f), 0.6f)
        .Add(Scatter(dice, 0.75f, 22, d => Tin(d, d.Between(1800, 5200), d.Between(0.04f, 0.16f)), 1.6f), 0.45f, 0.03f)
        .Finished(-16.5f);

    /// <summary>Two rising notes on wood and bell over a soft impact.</summary>
    public static Wave Kill(Dice dice) => Silence(1.1f)
        .Add(Thud(dice, 80, 0.2f), 0.7f)
        .Add(Marimba(dice, A4, 0.5f), 0.7f)
        .Add(Bell(dice, A5, 0.5f), 0.25f)
        .Add(Marimba(dice, D5, 0.7f), 0.9f, 0.085f)
        .Add(Bell(dice, D6, 0.9f), 0.4f, 0.085f)
        .Finished(-15);

    /// <summary>A puppet that collapses: tumbling wood and escaping air.</summary>
    public static Wave EnemyDeath(Dice dice) => Silence(0.7f)
        .Add(Glide(0.3f, 620, 170, 0.15f).Struck(0.01f, 0.3f), 0.35f)
        .Add(Noise(dice, 0.35f).BandPass(1800, 500, 0.2f, 0.8f).Struck(0.01f, 0.35f), 0.6f)
        .Add(Wood(dice, 330, 0.09f), 0.5f, 0.09f)
        .Add(Wood(dice, 270, 0.09f), 0.6f, 0.19f)
        .Add(Thud(dice, 85, 0.18f), 1, 0.26f)
        .Add(Wood(dice, 220, 0.1f), 0.3f, 0.36f)
        .Finished(-18);

    public static Wave OwnDeath(Dice dice) => Silence(2.2f)
        .Add(Thud(dice, 55, 0.6f).Driven(2))
        .Add(Noise(dice, 1.2f).LowPass(2500, 150, 0.5f).Struck(0.002f, 1.1f), 0.4f)
        .Add(Marimba(dice, A4, 0.8f), 0.45f, 0.05f)
        .Add(Marimba(dice, FSharp4, 0.8f), 0.45f, 0.25f)
        .Add(Marimba(dice, E4, 0.8f), 0.45f, 0.47f)
        .Add(Marimba(dice, B3, 1.3f), 0.6f, 0.75f)
        .Add(Marimba(dice, E3, 1.5f), 0.5f, 0.75f)
        .Finished(-15);

    /// <summary>A shot that ends in a wall or a plank: plaster, then crumbs.</summary>
    public static Wave Impact(Dice dice) => Silence(0.3f)
        .Add(Noise(dice, 0.06f).BandPass(dice.Around(2400, 0.2f), 0.8f).Struck(0, 0.045f))
        .Add(Thud(dice, dice.Around(240, 0.2f), 0.07f), 0.8f)
        .Add(Scatter(dice, 0.25f, 8, d => Wood(d, d.Between(1200, 3500), 0.02f), 1.4f), 0.15f, 0.02f)
        .Finished(-25);

    /// <summary>The machine gun's barrels spin up, for as long as its trigger delay.</summary>
    public static Wave WindUp(Dice dice) => Glide(0.25f, 90, 420, 0.25f).Driven(4).LowPass(1800).Gain(0.4f)
        .Add(Noise(dice, 0.25f).BandPass(700, 2600, 0.2f, 2))
        .Swelled(0.8f)
        .Finished(-25);

    /// <summary>The damage of the storm, once a second.</summary>
    public static Wave StormBite(Dice dice) => Silence(0.35f)
        .Add(Scatter(dice, 0.2f, 26, d => Noise(d, 0.01f).HighPass(d.Between(1500, 5000)).Struck(0, 0.009f), 1.5f))
        .Add(Thud(dice, 120, 0.14f), 0.7f)
        .Finished(-19);

    public static Wave Throw(Dice dice) => Silence(0.35f)
        .Add(Tin(dice, 2600, 0.08f), 0.3f)
        .Add(Whoosh(dice, 0.3f, 350, 1500, 0.35f), 1, 0.03f)
        .Finished(-22);

    public static Wave Bounce(Dice dice) => Silence(0.2f)
        .Add(Wood(dice, dice.Around(520, 0.1f), 0.07f))
        .Add(Tin(dice, 1250, 0.1f), 0.4f)
        .Finished(-24);

    /// <summary>A crack, noise that gets duller, a deep rumble, and falling stones.</summary>
    public static Wave Explosion(Dice dice) => Silence(2.2f)
        .Add(Blast(0.004f), 1.2f)
        .Add(Noise(dice, 0.1f).HighPass(900).Struck(0, 0.08f))
        .Add(Noise(dice, 2.2f).LowPass(8000, 420, 0.5f).Struck(0.001f, 1.1f), 1.5f)
        .Add(Noise(dice, 2.2f).LowPass(130, 1.2f).Struck(0.004f, 1.7f), 5)
        .Add(Glide(0.5f, 160, 45, 0.08f).Struck(0.002f, 0.35f), 0.8f)
        .Reflected(dice, 9, 0.11f)
        .Driven(1.8f)
        .Add(Scatter(dice, 1.5f, 55, d => Wood(d, d.Between(300, 1700), d.Between(0.02f, 0.07f)), 0.8f), 0.09f, 0.25f)
        .Finished(-12.5f, fade: 0.3f);
}
