using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests;

/// <summary>A client with it never has the map that it is told to load.</summary>
public sealed class EndlessLoad : ISceneProcessor
{
    public void Load(string scene, SceneLoadMode mode, Action loaded)
    {
    }

    public void Unload(string scene)
    {
    }
}
