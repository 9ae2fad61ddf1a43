namespace Borvane.Game.Match;

/// <summary>How long each phase of a match takes, and how many play.</summary>
public sealed class ServerMatchConfig : DataAsset
{
    /// <summary>The whole lobby countdown, the bots' part included. Seconds, like all times here.</summary>
    [Stored]
    public int MatchmakingDurationSeconds { get; private set; } = 5;

    /// <summary>The end of the lobby countdown, in which bots take the free places.</summary>
    [Stored]
    public int BotAllocationDurationSeconds { get; private set; } = 5;

    [Stored]
    public AssetScene MatchScene { get; private set; } = new();

    /// <summary>Stands in between two matches.</summary>
    [Stored]
    public AssetScene EmptyScene { get; private set; } = new();

    [Stored]
    public int MatchFoundDuration { get; private set; } = 5;

    /// <summary>The longest wait for players who still load.</summary>
    [Stored]
    public int MaxWaitingTimeToLoadSeconds { get; private set; } = 5;

    /// <summary>The countdown before play.</summary>
    [Stored]
    public int MatchStartDurationSeconds { get; private set; } = 2;

    /// <summary>Where the server begins anew after a match.</summary>
    [Stored]
    public SceneReference InitializationScene { get; private set; } = new();

    [Stored]
    public int NoOfMaxPlayers { get; private set; }

    [Stored]
    public Template? BotConnectionTemplate { get; private set; }

    /// <summary>The longest time that the results are shown.</summary>
    [Stored]
    public int MaxWaitingTimeForResults { get; private set; }

    [Stored]
    public int MaxMatchDurationSeconds { get; private set; }

    /// <summary>Up to this number the lobby shows more players than there are.</summary>
    [Stored]
    public int FakeNofMaxPlayer { get; private set; }

    /// <summary>The shown number grows by one after a time between these two.</summary>
    [Stored]
    public int FakePlayerMinSlotDuration { get; private set; }

    [Stored]
    public int FakePlayerMaxSlotDuration { get; private set; }

    /// <summary>From one look for humans who still play or watch to the next.</summary>
    [Stored]
    public float CheckFrequency { get; private set; }

    /// <summary>How long a match goes on without any.</summary>
    [Stored]
    public float MatchServerTimeout { get; private set; }
}
