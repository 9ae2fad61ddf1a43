using Borvane.Engine;

namespace Borvane.Tests.Engine;

public sealed class SoundStageTests : IDisposable
{
    private const int Second = SoundStage.Rate;

    private readonly World world = new();

    public void Dispose() => world.Dispose();

    /// <summary>Sound cards request samples in blocks of any size.</summary>
    [Fact]
    public void Scheduled_sounds_follow_without_a_gap_and_loops_have_no_seam()
    {
        const int Cut = 12345;
        var tone = Tone(100, 0.5f, Second, channels: 2);
        Source(new([.. tone.Take(2 * Cut)], 2)).PlayScheduled(0.1);
        Source(new([.. tone.Skip(2 * Cut)], 2)).PlayScheduled(0.1 + Cut / (double)Second);
        var loop = Source(new(tone, 2));
        loop.IsLoop = true;
        loop.PlayScheduled(1.1);

        var heard = Listen(3.5, piece: 441);

        // The limiter delays the sound by 2 ms.
        var first = heard.Skip(Second / 10 - 10).TakeWhile(sample => sample == 0).Count() + Second / 10 - 10;
        Assert.InRange(first, Second / 10, Second / 10 + 100);
        for (var i = first; i < heard.Length; i++)
            Assert.Equal(0.5 * Math.Sin(Math.Tau * 100 * (i - first + 1) / Second), heard[i], 0.0002);
    }

    [Fact]
    public void Distant_sounds_are_softer_and_duller_until_they_are_silent()
    {
        world.Run(() => world.Place(new SceneObject("ear")).Add(new AudioListener()));
        var noise = new Random(1);
        var hiss = new Recording([.. Enumerable.Range(0, Second).Select(_ => (short)noise.Next(-5000, 5000))]);
        var heard = new List<(double Loudness, double Sharpness)>();
        foreach (var distance in (int[])[0, 5, 10, 15, 19, 20])
        {
            var source = Source(hiss);
            source.IsSpatial = true;
            source.SpatialBlend = 1;
            source.Position = new(0, 0, distance);
            source.Play();
            var wave = Listen(0.4)[4800..];
            source.Stop();
            Listen(3);
            var steps = wave.Zip(wave.Skip(1), (a, b) => b - a);
            heard.Add((Power(wave), Power(steps) / Math.Max(Power(wave), 1e-9)));
        }

        Assert.All(heard.Zip(heard.Skip(1)), pair => Assert.True(pair.Second.Loudness < pair.First.Loudness));
        Assert.All(heard.Take(4).Zip(heard.Skip(1)), pair => Assert.True(pair.Second.Sharpness < pair.First.Sharpness));
        Assert.True(heard[^1].Loudness < heard[0].Loudness / 1000);
    }

    [Fact]
    public void Sounds_have_a_direction_and_walls_muffle_them()
    {
        world.Run(() => world.Place(new SceneObject("ear")).Add(new AudioListener()));
        var source = Source(new(Tone(3000, 0.3f, Second)));
        source.IsSpatial = true;
        source.SpatialBlend = 1;
        source.Position = new(8, 0, 0);
        source.Play();
        var left = Power(Listen(0.2));
        var right = Power(Listen(0.2, side: 1));
        world.Sound.IsWalledOff = (_, place) => place.X > 1;
        world.Step(0);
        Listen(0.1);
        var behindWall = Power(Listen(0.2, side: 1));

        Assert.True(right > 1.5 * left);
        Assert.True(behindWall < right / 2);
    }

    /// <summary>
    /// A hundred sounds are more than can play at once: some are dropped, and others are stopped in the middle.
    /// </summary>
    [Fact]
    public void Any_number_of_sounds_plays_without_clicks_or_clipping()
    {
        var sources = Enumerable.Range(0, 100).Select(i => Source(new(Tone(80 + i, 0.2f, Second)))).ToList();
        var heard = new List<float>();
        foreach (var source in sources)
        {
            source.FadeIn = 0.02f;
            source.Play();
            heard.AddRange(Listen(0.003));
        }

        sources.ForEach(source => source.Stop());
        heard.AddRange(Listen(0.5));

        Assert.InRange(heard.Max(MathF.Abs), 0.5f, 0.9f);
        Assert.All(heard.Zip(heard.Skip(1), (a, b) => MathF.Abs(b - a)), step => Assert.True(step < 0.05f, $"A step of {step}"));
    }

    [Fact]
    public void A_new_loop_plays_although_many_louder_sounds_do()
    {
        for (var i = 0; i < 64; i++)
            Source(new(Tone(80 + i, 0.2f, Second))).Play();

        Listen(0.1);
        var loop = Source(new(Tone(100, 0.2f, Second)));
        loop.Volume = 0.1f;
        loop.IsLoop = true;
        loop.Play();
        Assert.NotEqual(0, Power(Listen(2)[^Second..]));
    }

    [Fact]
    public void Sounds_end_on_time_without_a_sound_card()
    {
        var source = Source(new(Tone(100, 0.5f, Second)));
        source.PlayDelayed(0.5f);
        for (var i = 0; i < 14; i++)
            world.Step(0.1);

        Assert.True(source.IsPlaying);
        Assert.Equal(1.4, world.Sound.Time, 0.001);

        world.Step(0.2);
        Assert.False(source.IsPlaying);
    }

    private static short[] Tone(float hertz, float height, int frames, int channels = 1) =>
        [.. Enumerable.Range(0, frames * channels).Select(i => (short)Math.Round(height * 32768 * Math.Sin(Math.Tau * hertz * (i / channels) / Second)))];

    private static double Power(IEnumerable<float> wave) => wave.Average(sample => (double)sample * sample);

    private AudioSource Source(Recording recording)
    {
        var clip = new AudioClip("test", 1, _ => recording);
        clip.Make();
        return world.Run(() => world.Place(new SceneObject("source")).Add(new AudioSource { Clip = clip }));
    }

    private float[] Listen(double seconds, int piece = 512, int side = 0)
    {
        var mix = new float[2 * (int)(seconds * Second)];
        for (var at = 0; at < mix.Length; at += 2 * piece)
            world.Sound.Render(mix.AsSpan(at, Math.Min(2 * piece, mix.Length - at)));

        return [.. mix.Where((_, i) => i % 2 == side)];
    }
}
