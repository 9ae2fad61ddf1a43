namespace Borvane.Engine;

/// <summary>The options with which a world is created.</summary>
public sealed record WorldOptions
{
    /// <summary>The command line, program path first.</summary>
    public IReadOnlyList<string> Arguments { get; init; } = [];

    /// <summary>Whether there is a window to draw in, as on a client.</summary>
    public bool HasGraphics { get; init; }

    public string AppVersion { get; init; } = "0.1.0";

    /// <summary>The folder in which settings are kept between runs. If null, they are only kept in memory.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The files under content/. All worlds of a process share them.</summary>
    public AssetCatalogue Content { get; init; } = AssetCatalogue.Empty;

    /// <summary>The scenes that can be loaded by name.</summary>
    public IReadOnlyList<SceneTemplate> Scenes { get; init; } = [];

    /// <summary>The templates that assets and the network refer to by name.</summary>
    public IReadOnlyList<Template> Templates { get; init; } = [];

    /// <summary>The sounds that assets refer to by name. A program without sound has none, and accepts any name.</summary>
    public SoundLibrary Sounds { get; init; } = SoundLibrary.None;

    /// <summary>
    /// A constant velocity that is added to the movement of characters in each tick, and keeps them on the ground.
    /// </summary>
    public Vector3 Gravity { get; init; } = new(0, -9.81f, 0);

    /// <summary>The system's clock, for a real program. Without it, date and time advance with the world's steps.</summary>
    public TimeProvider? WallClock { get; init; }

    /// <summary>The date and time at which a world without a wall clock starts.</summary>
    public DateTime StartUtc { get; init; } = new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>The seed of the world's shared random numbers. If null, each run has a new one.</summary>
    public int? Seed { get; init; }

    /// <summary>Shows a page in the system's browser. If null, no pages are shown.</summary>
    public Action<string>? OpenPage { get; init; }

    /// <summary>Whether log lines go to the console too.</summary>
    public bool LogToConsole { get; init; }
}
