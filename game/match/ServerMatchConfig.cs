namespace Borvane.Game.Match;

/// <summary>How long each phase of a match takes, and how many play.</summary>
public sealed class ServerMatchConfig : DataAsset
{
    /// <summary>The whole lobby countdown, the bots' part included. Seconds, like all times here.</summary>
    [Stored]
    private int matchmakingDurationSeconds = 5;

    /// <summary>The end of the lobby countdown, in which bots take the free places.</summary>
    [Stored]
    private int botAllocationDurationSeconds = 5;

    [Stored]
    private AssetScene matchScene = new();

    /// <summary>Stands in between two matches.</summary>
    [Stored]
    private AssetScene emptyScene = new();

    [Stored]
    private int matchFoundDuration = 5;

    /// <summary>The longest wait for players who still load.</summary>
    [Stored]
    private int maxWaitingTimeToLoadSeconds = 5;

    /// <summary>The countdown before play.</summary>
    [Stored]
    private int matchStartDurationSeconds = 2;

    /// <summary>Where the server begins anew after a match.</summary>
    [Stored]
    private SceneReference initializationScene = new();

    [Stored]
    private int noOfMaxPlayers;

    [Stored]
    private Template? botConnectionTemplate;

    /// <summary>The longest time that the results are shown.</summary>
    [Stored]
    private int maxWaitingTimeForResults;

    [Stored]
    private int maxMatchDurationSeconds;

    /// <summary>Up to this number the lobby shows more players than there are.</summary>
    [Stored]
    private int fakeNofMaxPlayer;

    /// <summary>The shown number grows by one after a time between these two.</summary>
    [Stored]
    private int fakePlayerMinSlotDuration;

    [Stored]
    private int fakePlayerMaxSlotDuration;

    /// <summary>From one look for humans who still play or watch to the next.</summary>
    [Stored]
    private float checkFrequency;

    /// <summary>How long a match goes on without any.</summary>
    [Stored]
    private float matchServerTimeout;

    public int MatchmakingDurationSeconds => matchmakingDurationSeconds;

    public int BotAllocationDurationSeconds => botAllocationDurationSeconds;

    public AssetScene MatchScene => matchScene;

    public AssetScene EmptyScene => emptyScene;

    public int MatchFoundDuration => matchFoundDuration;

    public int MaxWaitingTimeToLoadSeconds => maxWaitingTimeToLoadSeconds;

    public int MatchStartDurationSeconds => matchStartDurationSeconds;

    public SceneReference InitializationScene => initializationScene;

    public int NoOfMaxPlayers => noOfMaxPlayers;

    public Template? BotConnectionTemplate => botConnectionTemplate;

    public int MaxWaitingTimeForResults => maxWaitingTimeForResults;

    public int MaxMatchDurationSeconds => maxMatchDurationSeconds;

    public int FakeNofMaxPlayer => fakeNofMaxPlayer;

    public int FakePlayerMinSlotDuration => fakePlayerMinSlotDuration;

    public int FakePlayerMaxSlotDuration => fakePlayerMaxSlotDuration;

    public float CheckFrequency => checkFrequency;

    public float MatchServerTimeout => matchServerTimeout;
}
