using Borvane.Game.Combat;
using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>Adds the listener, the music and the other objects that sound needs. They outlive all scenes.</summary>
public static class ClientAudio
{
    /// <summary>Switches sound off, to run many games on one machine or to measure what sound costs.</summary>
    public const string SilentOption = "--silent";

    public static void AddTo(Scene scene)
    {
        var assets = scene.World.Assets;
        scene.Place("sounds").Add(new AudioManager());
        var ear = scene.Place("ear");
        ear.Add(new AudioListener());
        ear.Add(new AudioListenerManager());
        var music = scene.Place("music");
        music.Add(new BgmManager
        {
            MenuBgmSets = assets.All<MusicSet>("menu"),
            MatchmakingBgmSets = assets.All<MusicSet>("matchmaking"),
            MatchBgmSets = assets.All<MusicSet>("match"),
        });
        music.Add(new GameMusic());
        scene.Place("interface sounds").Add(new InterfaceSounds());
        scene.Place("sound options").Add(new AudioOptionsManager());
    }

    /// <summary>Adds the sounds of a match that don't belong to its characters.</summary>
    public static void AddMatch(Scene scene)
    {
        var assets = scene.World.Assets;
        var sounds = scene.Place("match sounds");
        sounds.Add(new AudioDataPlayer { AudioData = assets.Get<AudioPlayerScriptableObject>("village"), StopOnDisable = true });
        sounds.Add(new Fountains { Sound = assets.Get<AudioPlayerScriptableObject>("fountain") });
        sounds.Add(new Walls());
        sounds.Add(new FightSounds
        {
            KillEvent = assets.Get<KillEvent>("kill_event"),
            ArmourBreakEvent = assets.Get<ArmourBreakEvent>("armour_break_event"),
            ArmourBreak = assets.Get<AudioPlayerScriptableObject>("armour_break"),
            Storm = assets.Get<AudioPlayerScriptableObject>("storm"),
        });
    }
}
