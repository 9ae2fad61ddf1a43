namespace Borvane.Engine;

/// <summary>What a world is given when it begins.</summary>
public sealed record WorldOptions
{
    /// <summary>The command line, program path first.</summary>
    public IReadOnlyList<string> Arguments { get; init; } = [];

    /// <summary>Whether somebody looks: a client with a window.</summary>
    public bool HasGraphics { get; init; }

    public string AppVersion { get; init; } = "0.1.0";

    /// <summary>Where settings are kept between runs; none keeps them in memory.</summary>
    public string? DataFolder { get; init; }

    /// <summary>What stands under content/; worlds of one process share it.</summary>
    public AssetCatalogue Content { get; init; } = AssetCatalogue.Empty;

    /// <summary>The scenes that can be loaded by name.</summary>
    public IReadOnlyList<SceneTemplate> Scenes { get; init; } = [];

    /// <summary>The templates that assets and the network name.</summary>
    public IReadOnlyList<Template> Templates { get; init; } = [];

    /// <summary>The sounds that assets name. A program that nobody listens to has none, and takes any name for one.</summary>
    public SoundLibrary Sounds { get; init; } = SoundLibrary.None;

    /// <summary>What those who move things add to their speed each tick.</summary>
    public Vector3 Gravity { get; init; } = new(0, -9.81f, 0);

    /// <summary>The wall clock of a real program. Without one the calendar moves with the world's steps.</summary>
    public TimeProvider? WallClock { get; init; }

    /// <summary>The calendar's start in a world without a wall clock.</summary>
    public DateTime StartUtc { get; init; } = new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Seeds the world's shared random numbers; none takes a new seed each run.</summary>
    public int? Seed { get; init; }

    /// <summary>Shows a page in the device's browser; without it none is shown.</summary>
    public Action<string>? OpenPage { get; init; }

    /// <summary>Whether log lines go to the console too.</summary>
    public bool LogToConsole { get; init; }
}
