using Borvane.Engine;
using Borvane.Network;

namespace Borvane.Tests;

/// <summary>Simulates a client that never finishes loading the map.</summary>
public sealed class EndlessLoad : ISceneProcessor
{
    public void Load(string scene, SceneLoadMode mode, Action loaded)
    {
    }

    public void Unload(string scene)
    {
    }
}
