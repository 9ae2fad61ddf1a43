namespace Borvane.Engine;

/// <summary>
/// An animation of objects below a director: what moves when, and how it looks at each point of its way. It can be shown
/// forwards, backwards or at any moment, and many directors can play the same one.
/// </summary>
public sealed class Timeline(float length)
{
    private readonly List<Func<SceneObject, Action<float>>> moves = [];
    private readonly List<(float Moment, Action<SceneObject> Act)> cues = [];

    /// <summary>In seconds.</summary>
    public float Length { get; } = length;

    /// <summary>
    /// Moves the object at a path below the director, such as "Header/Title"; an empty path is the director's own object. Until
    /// <paramref name="from"/> it is shown at the start of its way (0), after <paramref name="to"/> at the end (1).
    /// </summary>
    public Timeline Move(string path, float from, float to, Action<SceneObject, float> show, Func<float, float>? ease = null) =>
        Add(from, to, ease, root =>
        {
            var moved = Find(root, path);
            return part => show(moved, part);
        });

    /// <summary>The same for a component of that object, such as a widget.</summary>
    public Timeline Move<T>(string path, float from, float to, Action<T, float> show, Func<float, float>? ease = null)
        where T : class => Add(from, to, ease, root =>
        {
            var moved = Find(root, path).Get<T>()
                ?? throw new InvalidOperationException($"A timeline moves a {typeof(T).Name} at '{path}' below '{root.Name}', but there is none.");
            return part => show(moved, part);
        });

    /// <summary>Runs an action when playing passes a moment, for example to start a sound. A jump in time skips it.</summary>
    public Timeline Cue(float moment, Action<SceneObject> act)
    {
        cues.Add((moment, act));
        return this;
    }

    /// <summary>Finds the objects that it moves, below the object of a director.</summary>
    internal Action<float>[] Bind(SceneObject root) => [.. moves.Select(move => move(root))];

    /// <summary>Runs the cues after one moment and up to another.</summary>
    internal void Pass(SceneObject root, float after, float until)
    {
        foreach (var (moment, act) in cues)
        {
            if (moment > after && moment <= until)
                act(root);
        }
    }

    private Timeline Add(float from, float to, Func<float, float>? ease, Func<SceneObject, Action<float>> bind)
    {
        if (from > to || to > Length)
            throw new ArgumentException($"A move from {from} to {to} seconds does not fit into a timeline of {Length} seconds.");

        var way = ease ?? Ease.Out;
        moves.Add(root =>
        {
            var show = bind(root);
            return time => show(way(Part(time, from, to)));
        });
        return this;
    }

    private static float Part(float time, float from, float to) => time >= to ? 1 : time <= from ? 0 : (time - from) / (to - from);

    private static SceneObject Find(SceneObject root, string path) => path.Length == 0
        ? root
        : root.Find(path) ?? throw new InvalidOperationException($"A timeline moves '{path}' below '{root.Name}', but there is no such object.");
}
