using Borvane.Sounds.Synthesis;
using static Borvane.Sounds.Materials;
using static Borvane.Sounds.Synthesis.Wave;

namespace Borvane.Sounds;

/// <summary>Feedback to the player's own actions: interface, pick-ups, rewards.</summary>
internal static class Signals
{
    public static Wave Hover(Dice dice) => Wood(dice, D6, 0.022f).LowPass(4000).Finished(-36);

    public static Wave Click(Dice dice) => Silence(0.12f)
        .Add(Wood(dice, A5, 0.05f))
        .Add(Thud(dice, 220, 0.03f), 0.5f)
        .Finished(-25);

    public static Wave Back(Dice dice) => Silence(0.16f)
        .Add(Wood(dice, FSharp5, 0.045f), 0.7f)
        .Add(Wood(dice, D5, 0.06f), 1, 0.05f)
        .Finished(-26);

    public static Wave Tab(Dice dice) => Silence(0.14f)
        .Add(Whoosh(dice, 0.08f, 1500, 4000), 0.3f)
        .Add(Wood(dice, B5, 0.04f), 1, 0.03f)
        .Finished(-27);

    /// <summary>Two dissonant wood blocks.</summary>
    public static Wave Refused(Dice dice) => Silence(0.3f)
        .Add(Wood(dice, 233, 0.09f))
        .Add(Wood(dice, 220, 0.12f), 1, 0.1f)
        .Finished(-24);

    /// <summary>The transition between two parts of the game: a page is turned, and a chord opens.</summary>
    public static Wave Transition(Dice dice)
    {
        var page = Silence(1.5f).Add(Whoosh(dice, 0.7f, 300, 2800, 0.7f, 0.9f), 0.6f);
        float[] notes = [D4, A4, D5, E5, A5];
        for (var i = 0; i < notes.Length; i++)
            page.Add(Marimba(dice, notes[i], 0.8f), 0.5f, 0.3f + i * 0.055f);

        return page.Finished(-19, fade: 0.1f);
    }

    /// <summary>Rising notes: the rarer the reward, the more.</summary>
    /// <param name="rarity">From 0, the most common.</param>
    public static Wave Reward(Dice dice, int rarity)
    {
        float[] notes = [D5, FSharp5, A5, D6, FSharp6, A6, D7];
        var count = Math.Min(notes.Length, 3 + rarity);
        var reward = Silence(1 + count * 0.12f);
        for (var i = 0; i < count; i++)
        {
            reward.Add(Bell(dice, notes[i], 0.9f), 0.4f, i * 0.065f);
            reward.Add(Marimba(dice, notes[i] / 2, 0.5f), 0.5f, i * 0.065f);
        }

        if (rarity >= 3)
            reward.Add(Scatter(dice, 0.8f, 8 * rarity, d => Bell(d, notes[3 + (int)d.Between(0, 3.9f)] * 2, 0.25f)), 0.1f, count * 0.065f);

        return reward.Finished(-17 + rarity * 0.4f, fade: 0.1f);
    }

    public static Wave PickUp(Dice dice) => Silence(0.4f)
        .Add(Tin(dice, 1300, 0.06f), 0.4f)
        .Add(Marimba(dice, A4, 0.25f), 0.8f, 0.01f)
        .Add(Marimba(dice, E5, 0.3f), 0.8f, 0.07f)
        .Finished(-20);

    /// <summary>Warm, rising notes with a few bubbles.</summary>
    public static Wave Health(Dice dice) => Silence(0.9f)
        .Add(Marimba(dice, D4, 0.5f), 0.7f)
        .Add(Marimba(dice, FSharp4, 0.5f), 0.7f, 0.08f)
        .Add(Marimba(dice, A4, 0.6f), 0.8f, 0.16f)
        .Add(Scatter(dice, 0.45f, 9, d => Glide(0.05f, d.Between(500, 900), d.Between(1100, 1700), 0.05f).Swelled(0.2f)), 0.16f, 0.05f)
        .Finished(-20);

    public static Wave Armour(Dice dice) => Silence(0.7f)
        .Add(Tin(dice, 900, 0.1f), 0.5f)
        .Add(Tin(dice, 1130, 0.1f), 0.5f, 0.08f)
        .Add(Tin(dice, 1420, 0.25f), 0.7f, 0.16f)
        .Add(Marimba(dice, D5, 0.4f), 0.5f, 0.16f)
        .Finished(-20);
}
