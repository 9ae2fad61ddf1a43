namespace Borvane.Engine;

/// <summary>All sounds that a program can play; the worlds of a process share them. A program without sound has none.</summary>
public sealed class SoundLibrary(params IReadOnlyList<AudioClip> clips)
{
    public static readonly SoundLibrary None = new();

    private readonly Dictionary<string, AudioClip> byName = clips.ToDictionary(clip => clip.Name);

    /// <summary>In the order in which they are needed.</summary>
    public IReadOnlyList<AudioClip> Clips => clips;

    /// <summary>Finds a sound by its name. In a library without sounds, every name is a silent one.</summary>
    public AudioClip? Find(string name) => clips.Count == 0 ? new AudioClip(name, 1, _ => new([])) : byName.GetValueOrDefault(name);

    /// <summary>Generates all sounds, one after the other, on a background thread.</summary>
    /// <param name="failed">Called on that thread.</param>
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
