using Borvane.Sounds.Synthesis;
using static Borvane.Sounds.Materials;
using static Borvane.Sounds.Synthesis.Wave;

namespace Borvane.Sounds;

/// <summary>Footsteps, leaves and the heroes' moves.</summary>
internal static class Moves
{
    private const float StepLoudness = -30;

    /// <summary>Heel, then sole: with a single contact it would sound like a tap.</summary>
    public static Wave Step(Dice dice) => Silence(0.22f)
        .Add(Thud(dice, 150, 0.06f).Gain(0.6f).Add(Scuff(dice, 1700, 0.04f)), dice.Around(0.9f, 0.15f))
        .Add(Scuff(dice, 2900, 0.09f), dice.Around(0.5f, 0.25f), dice.Around(0.045f, 0.25f))
        .Driven(2).Finished(StepLoudness);

    /// <summary>A step on a wooden floor: the planks ring.</summary>
    public static Wave StepOnWood(Dice dice) => Silence(0.22f)
        .Add(Thud(dice, 170, 0.07f).Add(Wood(dice, 250, 0.06f), 0.6f).Add(Scuff(dice, 1500, 0.03f), 0.6f), dice.Around(0.9f, 0.15f))
        .Add(Wood(dice, 340, 0.05f).Gain(0.5f).Add(Scuff(dice, 2500, 0.05f)), dice.Around(0.5f, 0.25f), dice.Around(0.045f, 0.25f))
        .Driven(2).Finished(StepLoudness);

    /// <summary>A step in a bush: soft ground and leaves.</summary>
    public static Wave StepHidden(Dice dice) => Silence(0.26f)
        .Add(Step(dice).LowPass(1200), 12)
        .Add(Leaves(dice, 0.2f, 16, 1), 0.3f, 0.02f)
        .Finished(StepLoudness - 6);

    /// <summary>Played when a character enters a bush.</summary>
    public static Wave Bush(Dice dice) => Silence(0.6f)
        .Add(Leaves(dice, 0.5f, 70, 1.3f), 0.9f)
        .Add(Whoosh(dice, 0.45f, 900, 3200, 0.3f, 0.7f), 0.35f)
        .Add(Scatter(dice, 0.3f, 5, d => Wood(d, d.Between(700, 1600), 0.02f)), 0.25f)
        .Finished(-24);

    public static Wave Dash(Dice dice) => Silence(0.45f)
        .Add(Whoosh(dice, 0.4f, 350, 3400, 0.22f))
        .Add(Thud(dice, 100, 0.08f), 0.5f)
        .Finished(-19);

    public static Wave Roll(Dice dice) => Silence(0.6f)
        .Add(Whoosh(dice, 0.5f, 300, 1100, 0.35f, 0.8f), 0.8f)
        .Add(Thud(dice, 90, 0.12f), 0.8f, 0.08f)
        .Add(Thud(dice, 75, 0.14f), 1, 0.29f)
        .Add(Scatter(dice, 0.4f, 8, d => Tin(d, d.Between(2500, 4500), 0.03f)), 0.08f, 0.06f)
        .Finished(-20);

    public static Wave Kick(Dice dice) => Silence(0.5f).Add(Whoosh(dice, 0.34f, 500, 4200, 0.75f, 2), 0.8f).Finished(-19);

    /// <summary>The impact of a kick or a charge: a wooden mallet.</summary>
    public static Wave Blow(Dice dice) => Silence(0.4f)
        .Add(Thud(dice, 70, 0.28f).Driven(3))
        .Add(Wood(dice, 260, 0.12f), 0.6f)
        .Add(Noise(dice, 0.06f).BandPass(1800, 0.7f).Struck(0, 0.05f), 0.8f)
        .Finished(-16);

    /// <summary>Seven steps that get louder.</summary>
    public static Wave Charge(Dice dice)
    {
        var run = Silence(0.9f).Add(Whoosh(dice, 0.9f, 180, 900, 0.7f, 0.8f), 0.8f);
        for (var step = 0; step < 7; step++)
            run.Add(Thud(dice, 80 + step * 4, 0.08f), 0.5f + step * 0.06f, step * 0.115f);

        return run.Finished(-19);
    }

    private static Wave Scuff(Dice dice, float hertz, float length) =>
        Noise(dice, length * 1.4f).BandPass(dice.Around(hertz, 0.15f), 0.6f).Struck(0.003f, length);

    private static Wave Leaves(Dice dice, float seconds, int count, float density) =>
        Scatter(dice, seconds, count, d => Noise(d, 0.02f).BandPass(d.Between(2200, 8500), 1.5f).Struck(0.003f, 0.02f), density);
}
