namespace Borvane.Engine;

public enum SceneLoadMode
{
    /// <summary>Replaces every loaded scene.</summary>
    Single = 0,

    /// <summary>Adds it to the loaded scenes.</summary>
    Additive = 1,
}

/// <summary>A scene that is being loaded. While its activation is held back, its progress stays at 0.9.</summary>
public sealed class SceneLoad(string name, SceneLoadMode mode, int priority) : AsyncOperation<Scene>
{
    /// <summary>Its progress while it waits to be activated.</summary>
    public const float Ready = 0.9f;

    public string Name { get; } = name;

    public SceneLoadMode Mode { get; } = mode;

    /// <summary>Of several waiting loads, the one with the highest priority goes first.</summary>
    public int Priority { get; } = priority;

    public bool AllowsActivation { get; set; } = true;
}
