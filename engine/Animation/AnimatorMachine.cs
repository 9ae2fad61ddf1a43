namespace Borvane.Engine;

/// <summary>
/// An animation state machine: states, transitions between them, and the parameters that cause these. Built once in code, then
/// shared: characters that differ only in their clips have the same machine.
/// </summary>
public sealed class AnimatorMachine
{
    public const int MostParameters = 64;

    private readonly List<AnimatorParameter> parameters = [];
    private readonly List<AnimatorLayer> layers = [];
    private readonly List<AnimationClip> clips = [];
    private readonly Dictionary<int, int> places = [];

    public IReadOnlyList<AnimatorParameter> Parameters => parameters;

    /// <summary>Later layers override earlier ones.</summary>
    public IReadOnlyList<AnimatorLayer> Layers => layers;

    /// <summary>Every clip that a state plays, without duplicates, in the order of first use.</summary>
    internal IReadOnlyList<AnimationClip> Clips => clips;

    public void AddFloat(string name, float initial = 0) => Add(name, AnimatorParameterKind.Float, initial);

    public void AddInt(string name, int initial = 0) => Add(name, AnimatorParameterKind.Int, initial);

    public void AddBool(string name) => Add(name, AnimatorParameterKind.Bool, false);

    public void AddTrigger(string name) => Add(name, AnimatorParameterKind.Trigger, false);

    /// <param name="bones">The bones that it moves, a bit for each.</param>
    public AnimatorLayer AddLayer(string name, ulong bones = ulong.MaxValue)
    {
        var layer = new AnimatorLayer(this, name, bones);
        layers.Add(layer);
        return layer;
    }

    /// <summary>The index of a parameter in <see cref="Parameters"/>; -1 if there is none.</summary>
    public int Find(int hash) => places.GetValueOrDefault(hash, -1);

    internal int Find(string name) => Find(Animator.HashOf(name)) is >= 0 and var place
        ? place
        : throw new ArgumentException($"The machine has no parameter '{name}': add it before the states that read it.", nameof(name));

    internal AnimationClip Clip(string name) => clips.Find(clip => clip.Name == name) ?? new(name, 1);

    internal int PlaceOf(AnimationClip clip)
    {
        if (!clips.Contains(clip))
            clips.Add(clip);

        return clips.IndexOf(clip);
    }

    private void Add(string name, AnimatorParameterKind kind, AnimatorValue initial)
    {
        if (parameters.Count == MostParameters)
            throw new InvalidOperationException($"A machine has {MostParameters} parameters at most; '{name}' is one too many.");

        var hash = Animator.HashOf(name);
        if (!places.TryAdd(hash, parameters.Count))
            throw new ArgumentException($"Parameter '{name}' has the hash of '{parameters[places[hash]].Name}': rename one.", nameof(name));

        parameters.Add(new(name, hash, kind, initial));
    }
}
