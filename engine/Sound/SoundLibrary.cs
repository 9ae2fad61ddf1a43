namespace Borvane.Engine;

/// <summary>All sounds that a program can make; worlds of one process share them. A program that nobody listens to has none.</summary>
public sealed class SoundLibrary(params IReadOnlyList<AudioClip> clips)
{
    public static readonly SoundLibrary None = new();

    private readonly Dictionary<string, AudioClip> byName = clips.ToDictionary(clip => clip.Name);

    /// <summary>In the order in which they are needed.</summary>
    public IReadOnlyList<AudioClip> Clips => clips;

    /// <summary>A library without sounds has a silent one for every name.</summary>
    public AudioClip? Find(string name) => clips.Count == 0 ? new AudioClip(name, 1, _ => new([])) : byName.GetValueOrDefault(name);

    /// <summary>Makes all, one after the other, on a thread of their own.</summary>
    /// <param name="failed">Told on the thread that makes them.</param>
    public void MakeInBackground(Action<AudioClip, Exception> failed) => new Thread(() =>
    {
        foreach (var clip in clips)
        {
            try
            {
                clip.Make();
            }
            catch (Exception error)
            {
                failed(clip, error);
            }
        }
    })
    {
        IsBackground = true,
        Name = "sound maker",
        Priority = ThreadPriority.BelowNormal,
    }.Start();
}
