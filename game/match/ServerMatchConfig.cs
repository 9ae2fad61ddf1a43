namespace Borvane.Game.Match;

/// <summary>The settings of a match: the length of each phase, and the number of players.</summary>
public sealed class ServerMatchConfig : DataAsset
{
    /// <summary>The whole lobby countdown, including the time in which bots join. Seconds, like all times here.</summary>
    [Stored]
    public int MatchmakingDurationSeconds { get; private set; } = 5;

    /// <summary>The end of the lobby countdown, in which bots take the free places.</summary>
    [Stored]
    public int BotAllocationDurationSeconds { get; private set; } = 5;

    [Stored]
    public AssetScene MatchScene { get; private set; } = new();

    /// <summary>The scene that is loaded between two matches.</summary>
    [Stored]
    public AssetScene EmptyScene { get; private set; } = new();

    [Stored]
    public int MatchFoundDuration { get; private set; } = 5;

    /// <summary>The longest time to wait for players who are still loading.</summary>
    [Stored]
    public int MaxWaitingTimeToLoadSeconds { get; private set; } = 5;

    /// <summary>The countdown before play.</summary>
    [Stored]
    public int MatchStartDurationSeconds { get; private set; } = 2;

    /// <summary>The scene in which the server starts again after a match.</summary>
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

    /// <summary>During its countdown the lobby shows more players than there are, up to this number.</summary>
    [Stored]
    public int FakeNofMaxPlayer { get; private set; }

    /// <summary>The shown number grows each time after a random time between these two.</summary>
    [Stored]
    public int FakePlayerMinSlotDuration { get; private set; }

    [Stored]
    public int FakePlayerMaxSlotDuration { get; private set; }

    /// <summary>The time between two checks whether any human still plays or watches.</summary>
    [Stored]
    public float CheckFrequency { get; private set; }

    /// <summary>How long a match goes on without any human.</summary>
    [Stored]
    public float MatchServerTimeout { get; private set; }
}
