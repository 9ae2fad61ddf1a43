using Borvane.Engine;
using Borvane.Sounds.Music;
using Borvane.Sounds.Synthesis;

namespace Borvane.Sounds;

/// <summary>All sounds of the game. They are generated in this order, so those that a player hears first come first.</summary>
public static class SoundBook
{
    /// <summary>The number of variations of each shot, and of other sounds that are often repeated.</summary>
    private const int Shots = 4;

    /// <inheritdoc cref="Shots"/>
    private const int Often = 3;

    public static SoundLibrary All { get; } = new([.. Interface(), .. Menu(), .. Match(), .. Guns(), .. Loops(), .. MatchMusic()]);

    private static IEnumerable<AudioClip> Interface() =>
    [
        One("click", Signals.Click),
        One("hover", Signals.Hover),
        One("back", Signals.Back),
        One("tab", Signals.Tab),
        One("refused", Signals.Refused),
        One("transition", Signals.Transition),
        One("match_found", Announcements.MatchFound),
    ];

    private static IEnumerable<AudioClip> Match() =>
    [
        One("count", Announcements.Count),
        One("go", Announcements.Go),
        Many("step", Moves.Step),
        Many("step_wood", Moves.StepOnWood),
        Many("step_hidden", Moves.StepHidden),
        Many("bush", Moves.Bush),
        Many("dash", Moves.Dash),
        Many("roll", Moves.Roll),
        Many("kick", Moves.Kick),
        Many("charge", Moves.Charge),
        Many("blow", Moves.Blow),
        Many("reload", Combat.Reload),
        One("ready", Combat.Ready),
        One("empty", Combat.Empty),
        Many("swap", Combat.Swap),
        One("wind_up", Combat.WindUp),
        Many("hit_given", Combat.HitGiven),
        Many("hit_taken", Combat.HitTaken),
        Many("critical_given", Combat.CriticalGiven),
        Many("critical_taken", Combat.CriticalTaken),
        Many("armour_given", Combat.ArmourGiven),
        Many("armour_taken", Combat.ArmourTaken),
        Many("armour_break", Combat.ArmourBreak),
        Many("wall_hit", Combat.Impact),
        One("kill", Combat.Kill),
        Many("death", Combat.EnemyDeath),
        One("own_death", Combat.OwnDeath),
        Many("throw", Combat.Throw),
        Many("bounce", Combat.Bounce),
        Many("explosion", Combat.Explosion),
        Many("storm_bite", Combat.StormBite),
        One("pickup", Signals.PickUp),
        One("pickup_health", Signals.Health),
        One("pickup_armour", Signals.Armour),
        One("ring_warning", Announcements.RingWarning),
        One("victory", Announcements.Victory),
        One("defeat", Announcements.Defeat),
        One("aircraft_in", Village.AircraftIn),
        One("aircraft_out", Village.AircraftOut),
        .. ((string[])["common", "uncommon", "rare", "epic", "legendary", "zarvik"]).Select((rarity, i) => One($"reward_{rarity}", dice => Signals.Reward(dice, i))),
    ];

    private static IEnumerable<AudioClip> Guns() =>
        from gun in Gun.All
        from rarity in Enumerable.Range(0, Gun.Rarities.Length)
        select Make($"{gun.Family}_{Gun.Rarities[rarity]}", Shots, dice => gun.Shoot(dice, rarity));

    private static IEnumerable<AudioClip> Loops() =>
    [
        new("village", 1, _ => Record(2, () => Weave(Village.Air(new Dice(1)), Village.Air(new Dice(2))))),
        One("fountain", Village.Fountain),
        One("storm", Village.Storm),
        One("aircraft", Village.Aircraft),
    ];

    /// <summary>One song in parts that follow each other.</summary>
    private static IEnumerable<AudioClip> Menu()
    {
        var song = new Lazy<Recording>(() => Record(2, () => Songs.Menu().Render(new Band(), -24)));
        for (var i = 0; i < Songs.MenuParts; i++)
        {
            var part = i;
            yield return new($"music_menu_{part + 1}", 1, _ =>
            {
                var length = song.Value.Samples.Length / Songs.MenuParts;
                return new(song.Value.Samples[(part * length)..((part + 1) * length)], 2);
            });
        }

        yield return Music("music_search", Songs.Search, -26);
    }

    private static IEnumerable<AudioClip> MatchMusic() => [Music("music_last_circle", Songs.LastCircle, -24)];

    private static AudioClip One(string name, Func<Dice, Wave> recipe) => Make(name, 1, recipe);

    private static AudioClip Many(string name, Func<Dice, Wave> recipe) => Make(name, Often, recipe);

    private static AudioClip Make(string name, int takes, Func<Dice, Wave> recipe) =>
        new(name, takes, take => Record(1, () => recipe(new Dice(1 + (uint)take))));

    private static AudioClip Music(string name, Func<Song> write, float loudness) => new(name, 1, _ => Record(2, () => write().Render(new Band(), loudness)));

    private static Wave Weave(Wave left, Wave right)
    {
        var both = Workbench.Take(2 * left.Length);
        for (var i = 0; i < left.Length; i++)
        {
            both[2 * i] = left[i];
            both[2 * i + 1] = right[i];
        }

        return both;
    }

    private static Recording Record(int channels, Func<Wave> make) => Workbench.Use(() =>
    {
        var wave = make();
        var samples = new short[wave.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)Math.Clamp(MathF.Round(wave[i] * short.MaxValue), short.MinValue, short.MaxValue);

        return new Recording(samples, channels);
    });
}
