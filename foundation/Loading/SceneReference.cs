using Borvane.Engine;

namespace WQZ.Scene;

/// <summary>A reference to a scene by a path that ends in its name.</summary>
public sealed class SceneReference
{
    [Stored]
    private string scenePath = "";

    public string ScenePath
    {
        get => scenePath;
        set => scenePath = value;
    }

    public static implicit operator string(SceneReference reference) => reference.scenePath;
}
