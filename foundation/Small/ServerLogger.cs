using Borvane.Engine;

namespace WQZ.Utility.Logging;

/// <summary>Keeps a server's log in a file; without a path it writes nothing.</summary>
public sealed class ServerLogger : Singleton<ServerLogger>
{
    public string? Path { get; init; }

    protected override void Init()
    {
        base.Init();
        if (Path is not null)
            World.Log.AlsoTo(Path);
    }
}
