using Borvane.Engine;

namespace WQZ.Utility.Logging;

/// <summary>Writes a server's log to a file, if a path is set.</summary>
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
