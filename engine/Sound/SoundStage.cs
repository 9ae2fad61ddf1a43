namespace Borvane.Engine;

/// <summary>
/// Everything that can be heard in a world. The sound device requests samples from it; without one, its time follows the world's clock.
/// </summary>
public sealed class SoundStage
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 48_000;

    /// <summary>Metres to the side for full panning, and the strongest panning used: both ears always hear something.</summary>
    private const float Aside = 14;

    /// <inheritdoc cref="Aside"/>
    private const float MostAside = 0.7f;

    /// <summary>Distant sounds lose treble: the cutoff frequency nearby in hertz, and the share of it left far away.</summary>
    private const float NearBrightness = 16_000;

    /// <inheritdoc cref="NearBrightness"/>
    private const float FarBrightness = 0.12f;

    /// <summary>A wall muffles a sound: its cutoff frequency in hertz, and its volume.</summary>
    private const float BehindWallBrightness = 1200;

    /// <inheritdoc cref="BehindWallBrightness"/>
    private const float BehindWallGain = 0.63f;

    /// <summary>The largest random change of pitch, so that no two takes sound the same.</summary>
    private const float Bend = 0.015f;

    private readonly VoiceMixer mixer = new();
    private readonly List<(AudioSource Source, Voice Voice)> playing = [];
    private double unheard;

    internal SoundStage(World world) => world.ViewUpdates.Add(Follow, this);

    /// <summary>Seconds of sound produced so far: the clock of <see cref="AudioSource.PlayScheduled"/>.</summary>
    public double Time => mixer.Clock / (double)Rate;

    /// <summary>Chooses the takes. It is not the game's random source, so that a game runs the same way without sound.</summary>
    public RandomSource Chance { get; } = new(1);

    /// <summary>Whether a sound device or a test requests samples.</summary>
    public bool IsHeard { get; set; }

    public AudioListener? Listener { get; internal set; }

    /// <summary>Whether there is a wall or a roof between the listener and a place.</summary>
    public Func<Vector3, Vector3, bool>? IsWalledOff { get; set; }

    /// <summary>Writes the next samples as interleaved stereo. Any thread may call this.</summary>
    public void Render(Span<float> output) => mixer.Render(output);

    /// <summary>Returns null while the clip isn't generated yet, because a late sound is worse than none.</summary>
    internal Voice? Play(AudioSource source, long at)
    {
        if (source.Clip is not { } clip || clip.Pick(Chance) is not { } recording)
            return null;

        var voice = new Voice
        {
            Recording = recording,
            Group = source.Group,
            StartsAt = at,
            IsLoop = source.IsLoop,
            Pitch = clip.Takes > 1 ? 1 + Chance.Range(-Bend, Bend) : 1,
            FadeIn = (int)(source.FadeIn * Rate),
            At = source.StartsFrom * Rate,
        };
        Place(source, voice);
        mixer.Add(voice);
        playing.Add((source, voice));
        return voice;
    }

    private void Follow(float delta)
    {
        for (var i = playing.Count - 1; i >= 0; i--)
        {
            var (source, voice) = playing[i];
            if (voice.IsOver || voice.IsReleased)
                playing.RemoveAt(i);
            else
                Place(source, voice);
        }

        if (IsHeard)
            return;

        unheard += delta * (double)Rate;
        var frames = (int)unheard;
        unheard -= frames;
        mixer.Skip(frames);
    }

    private void Place(AudioSource source, Voice voice)
    {
        voice.Gain = source.Volume;
        if (!source.IsSpatial)
            return;

        var ear = Listener?.Position ?? source.Position;
        var way = source.Position - ear;
        var far = MathF.Min(1, way.Length() / MathF.Max(source.MaxDistance, 0.01f)) * source.SpatialBlend;
        voice.Gain *= source.RollOff is { Keys.Count: > 0 } curve ? float.Lerp(1, curve.Evaluate(far), source.SpatialBlend) : MathF.Pow(1 - far, 1.5f);
        voice.Pan = Math.Clamp(way.X / Aside, -MostAside, MostAside) * source.SpatialBlend;
        voice.Brightness = far < 0.1f ? Voice.Clear : NearBrightness * MathF.Pow(FarBrightness, far);
        voice.Echo = 0.12f + 0.5f * far;
        if (source.SpatialBlend > 0 && IsWalledOff?.Invoke(ear, source.Position) == true)
        {
            voice.Gain *= BehindWallGain;
            voice.Brightness = MathF.Min(voice.Brightness, BehindWallBrightness);
        }
    }
}

public sealed partial class World
{
    private SoundStage? sound;

    /// <summary>The sounds of the world. Created at the first use, and so never on a match server.</summary>
    public SoundStage Sound => sound ??= new SoundStage(this);
}
