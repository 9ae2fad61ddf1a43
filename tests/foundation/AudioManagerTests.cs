using System.Text;
using Borvane.Engine;
using WQZ;
using WQZ.Audio;

namespace Borvane.Tests.Foundation;

public sealed class AudioManagerTests : IDisposable
{
    private const double Frame = 0.05;

    private const string Recipes = """
        [
          { "type": "AudioMixer", "id": "mixer", "Groups": ["Master", "Music", "Fx", "Fx-Steps", "Fx-Steps-Far", "Voices-Low"] },
          { "type": "AudioMixerGroup", "id": "Master" },
          { "type": "AudioMixerGroup", "id": "Music", "Parent": "Master" },
          { "type": "AudioMixerGroup", "id": "Fx", "Parent": "Master", "Decibels": -6 },
          { "type": "AudioMixerGroup", "id": "Fx-Steps", "Parent": "Fx" },
          { "type": "AudioMixerGroup", "id": "Fx-Steps-Far", "Parent": "Fx-Steps" },
          { "type": "AudioMixerGroup", "id": "Voices-Low", "Parent": "Master" },
          {
            "type": "AudioPlayerScriptableObject",
            "id": "step",
            "audioPlayer": {
              "type": "SingleAudioClipContextPlayer",
              "audioClipContext": { "type": "AudioClipContext", "audioClip": "two_seconds", "audioMixerGroup": "Fx-Steps" }
            }
          },
          { "type": "AudioPlayerScriptableObject", "id": "tracked", "like": "step", "isTracked": true },
          { "type": "AudioPlayerScriptableObject", "id": "loop", "like": "step", "audioPlayer": { "audioClipContext": { "loop": true } } },
          { "type": "MusicSet", "id": "song", "clips": ["a", "b", "c"], "mixerGroup": "Music" },
          { "type": "MusicSet", "id": "song_with_intro", "introClip": "intro", "clips": ["a", "b"], "mixerGroup": "Music" },
          { "type": "MusicSet", "id": "silence", "clips": [], "mixerGroup": "Music" }
        ]
        """;

    private static readonly AssetCatalogue Sounds = new(
        new AssetTypes(typeof(DataAsset).Assembly, typeof(ServiceLocator).Assembly),
        new ContentFile("sounds.json", () => Encoding.UTF8.GetBytes(Recipes)));

    private readonly World world = new(new WorldOptions
    {
        Content = Sounds,
        Sounds = new(Clip("two_seconds", 2, 0.1f), Clip("a", 1.5f, 0.1f), Clip("b", 2, 0.2f), Clip("c", 2.5f, 0.3f), Clip("intro", 1.2f, 0.4f)),
    });

    private readonly AudioManager manager;

    public AudioManagerTests()
    {
        foreach (var clip in world.Options.Sounds.Clips)
            clip.Make();

        manager = world.Run(() => world.Place(new SceneObject("sounds")).Add(new AudioManager()));
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_muted_group_silences_its_subgroups_and_no_others()
    {
        var step = Play("Fx-Steps-Far");
        var song = Play("Music");
        world.Run(() => manager.ToggleMuteGroup("Fx", true));

        Assert.False(step.AudioSource!.IsPlaying);
        Assert.True(song.AudioSource!.IsPlaying);
        Assert.False(Play("Fx-Steps").IsActive);
        Assert.True(Play("Voices-Low").IsActive);

        world.Run(() => manager.ToggleMuteGroup("Fx", false));
        Assert.Equal(-6, manager.GetAudioGroupVolume("Fx"));
        Assert.True(Play("Fx-Steps").IsActive);
    }

    [Fact]
    public void Repeated_temporary_muting_restores_all_volumes()
    {
        world.Run(() =>
        {
            manager.ToggleMuteGroup("Music", true);
            manager.TemporaryMuteAudio();
            manager.TemporaryMuteAudio();
            Assert.Equal(-80, manager.GetAudioGroupVolume("Fx"));

            manager.UnmuteTemporaryMutedAudio();
        });

        Assert.Equal([0, -80, -6, 0, 0, 0], manager.AudioGroupNames.Select(manager.GetAudioGroupVolume));
    }

    [Fact]
    public void A_source_is_reused_half_a_second_after_its_sound_or_when_its_loop_is_stopped()
    {
        var sound = Play("Fx", delay: 0.3f);
        var loop = Play("Fx", isLoop: true);
        Run(2.75);
        Assert.True(sound.IsActive);

        Run(0.1);
        Assert.False(sound.IsActive);

        Run(30);
        Assert.True(loop.IsActive);
        world.Run(loop.Stop);
        world.Run(loop.Stop);
        Assert.Empty(manager.ActiveAudioSources);
    }

    [Fact]
    public void A_sound_follows_its_object_and_stays_at_its_last_position()
    {
        var runner = world.Run(() => world.Place(new SceneObject("runner")));
        var sound = world.Run(() => manager.PlayAudio(Context("Fx", isLoop: true), runner, followTransform: true));
        runner.Position = new(3, 0, 4);
        Run(Frame);
        runner.Destroy();
        Run(1);

        Assert.Equal(new(3, 0, 4), sound.AudioSource!.Position);
    }

    /// <summary>Many running characters share one sound, so each step must not cut off the last.</summary>
    [Theory]
    [InlineData("step", 2)]
    [InlineData("tracked", 1)]
    [InlineData("loop", 1)]
    public void A_sound_played_again_overlaps_itself_unless_it_is_tracked_or_a_loop(string id, int playing)
    {
        world.Run(() =>
        {
            var sound = world.Assets.Get<AudioPlayerScriptableObject>(id);
            sound.Play();
            sound.Play();
            Assert.True(sound.IsPlaying);
        });

        Assert.Equal(playing, manager.ActiveAudioSources.Count(source => source.IsPlaying));
    }

    [Fact]
    public void A_copied_player_stops_only_its_own_sounds() => world.Run(() =>
    {
        var sound = world.Assets.Get<AudioPlayerScriptableObject>("loop");
        var copy = sound.Copy();
        sound.Play();
        copy.Play();
        copy.Stop();

        Assert.True(sound.IsPlaying);
        Assert.False(copy.IsPlaying);
    });

    [Theory]
    [InlineData("song", "", "abc")]
    [InlineData("song_with_intro", "i", "ab")]
    public void Music_loops_without_a_gap(string id, string first, string round)
    {
        var recorder = new SoundRecorder(world);
        Music(music => music.Play(world.Assets.Get<MusicSet>(id)));
        Run(16);

        // Each clip has its own constant level, by which it is recognized. The fade-in at the start is skipped.
        var levels = recorder.Samples.ToArray().Where((_, i) => i % 2 == 0).Select(sample => (int)MathF.Round(sample * 10)).Skip(SoundStage.Rate / 5).ToArray();
        var heard = string.Concat(levels.Where((level, i) => i == 0 || level != levels[i - 1]).Select(level => " abci"[level]));

        Assert.StartsWith(first, heard);
        Assert.Contains(heard[first.Length..], string.Concat(Enumerable.Repeat(round, 9)));
        Assert.True(heard.Length > 6);
    }

    [Fact]
    public void Music_keeps_playing_while_it_is_among_the_requested_songs_and_restarts_after_muting()
    {
        var song = world.Assets.Get<MusicSet>("song");
        var other = world.Assets.Get<MusicSet>("song_with_intro");
        Music(music => music.Play([song]));
        Run(1);
        Music(music => music.Play([other, song]));
        Assert.True(IsPlaying(song));

        world.Run(() => manager.ToggleMuteGroup("Music", true));
        Run(Frame);
        Assert.False(IsPlaying(song));

        world.Run(() => manager.ToggleMuteGroup("Music", false));
        Run(Frame);
        Assert.True(IsPlaying(song));

        Music(music => music.Play(world.Assets.Get<MusicSet>("silence")));
        Assert.True(IsPlaying(song));

        Music(music => music.Stop(clearActiveMusic: true));
        Run(1);
        Assert.False(IsPlaying(song));
    }

    [Theory]
    [InlineData(0, -80, 0.0001)]
    [InlineData(0.5, -6.0206, 0.5)]
    [InlineData(0.1, -20, 0.1)]
    [InlineData(2, 0, 1)]
    public void A_volume_slider_is_logarithmic(float slider, float decibels, float back)
    {
        Assert.Equal(decibels, AudioUtilities.ConvertNormalizedValueToVolume(slider), 0.001f);
        Assert.Equal(back, AudioUtilities.ConvertVolumeToNormalizedValue(decibels), 0.001f);
    }

    /// <summary>Returns a clip with a constant level, in which every gap can be detected.</summary>
    private static AudioClip Clip(string name, float seconds, float level) => new(name, 1, _ =>
    {
        var samples = new short[2 * (int)(seconds * SoundStage.Rate)];
        Array.Fill(samples, (short)(level * 32768));
        return new(samples, 2);
    });

    private void Music(Action<BgmManager> act) => world.Run(() => act(BgmManager.Instance));

    private bool IsPlaying(MusicSet set) => world.Run(() => BgmManager.Instance.IsPlaying(set));

    private AudioClipContext Context(string group, float delay = 0, bool isLoop = false) =>
        new(world.Options.Sounds.Find("two_seconds"), world.Assets.Get<AudioMixerGroup>(group), delay, isLoop, 1);

    private AudioManager.ActiveAudioContext Play(string group, float delay = 0, bool isLoop = false) =>
        world.Run(() => manager.PlayAudio(Context(group, delay, isLoop)));

    private void Run(double seconds)
    {
        for (var i = 0; i < Math.Round(seconds / Frame); i++)
            world.Step(Frame);
    }
}
