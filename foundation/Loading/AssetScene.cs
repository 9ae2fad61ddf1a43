using Borvane.Engine;

namespace WQZ.Utility.AssetSystem;

/// <summary>A reference to a scene by its name.</summary>
public sealed class AssetScene
{
    [Stored]
    private string sceneName = "";

    public AssetScene()
    {
    }

    public AssetScene(string sceneName) => this.sceneName = sceneName;

    public string SceneName => sceneName;
}
