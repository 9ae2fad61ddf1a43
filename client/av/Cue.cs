using System.Text.RegularExpressions;
using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>
/// The sounds of the interface and of announcements, which have no place in the world. Content has a sound for each,
/// "match_found" for <see cref="MatchFound"/>.
/// </summary>
public enum Cue
{
    Click,

    /// <summary>The selection has moved.</summary>
    Hover,
    Back,
    Tab,

    /// <summary>The player tries something that isn't possible.</summary>
    Refused,

    /// <summary>The player goes from one part of the game into the next.</summary>
    Transition,
    MatchFound,

    /// <summary>One second of the countdown: three, two, one.</summary>
    Count,
    Go,
    RingWarning,
    Victory,
    Defeat,
    Kill,

    /// <summary>The weapon is loaded again.</summary>
    Ready,
    RewardCommon,
    RewardUncommon,
    RewardRare,
    RewardEpic,
    RewardLegendary,
    RewardZarvik,

    /// <summary>Something knocks inside a crate.</summary>
    CrateKnock,
    CrateOpen,

    /// <summary>An item is being crafted.</summary>
    CraftingHammer,
    CraftingFailed,
}

public static partial class Cues
{
    private static readonly string[] Ids = [.. Enum.GetNames<Cue>().Select(name => WordStart().Replace(name, "_").ToLowerInvariant())];

    /// <summary>The id of its sound.</summary>
    public static string IdOf(Cue cue) => Ids[(int)cue];

    public static void Play(this Cue cue) => World.Current.Assets.Get<AudioPlayerScriptableObject>(IdOf(cue)).Play();

    [GeneratedRegex("(?<=.)(?=[A-Z])")]
    private static partial Regex WordStart();
}
