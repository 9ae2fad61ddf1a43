using Borvane.Engine;

namespace Borvane.Network;

/// <summary>How the game loads scenes for the network.</summary>
public interface ISceneProcessor
{
    /// <summary>Loads a scene, makes it the active one and then calls back; at once when it is loaded already.</summary>
    void Load(string scene, SceneLoadMode mode, Action loaded);

    void Unload(string scene);
}
