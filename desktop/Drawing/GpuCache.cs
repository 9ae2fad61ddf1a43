namespace Borvane.Desktop.Drawing;

/// <summary>
/// Uploads meshes or pictures to the graphics card when they are first drawn, and frees them when they have not been drawn for a
/// while.
/// </summary>
internal sealed class GpuCache<TData, TCopy>(Func<TData, TCopy> send) : IDisposable
    where TData : class
    where TCopy : IDisposable
{
    private const int FramesKept = 2000;

    private readonly Dictionary<TData, Entry> entries = [];
    private int frame;

    public TCopy Get(TData data)
    {
        if (!entries.TryGetValue(data, out var entry))
            entries[data] = entry = new Entry(send(data));

        entry.LastSeen = frame;
        return entry.Copy;
    }

    public void EndFrame()
    {
        if (++frame % (FramesKept / 4) != 0)
            return;

        foreach (var (data, entry) in entries)
        {
            if (frame - entry.LastSeen < FramesKept)
                continue;

            entry.Copy.Dispose();
            entries.Remove(data);
        }
    }

    public void Dispose()
    {
        foreach (var entry in entries.Values)
            entry.Copy.Dispose();
    }

    private sealed class Entry(TCopy copy)
    {
        public TCopy Copy { get; } = copy;

        public int LastSeen { get; set; }
    }
}
