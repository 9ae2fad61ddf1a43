namespace Borvane.Client.Services;

/// <summary>The ids of the player who is signed in, and of the session with the backend.</summary>
public sealed class SessionModel
{
    private readonly ReactiveProperty<bool> hasFetchedPlayerData = new();
    private readonly ReactiveProperty<bool> hasFetchedDailyReward = new();

    /// <summary>The wallet address of the platform account; empty if the player is not signed in.</summary>
    public ReactiveProperty<string> ConnectedAccount { get; } = new("");

    public ReactiveProperty<string> SessionId { get; } = new("");

    /// <summary>The player's id with the backend.</summary>
    public ReactiveProperty<string> SaveGameId { get; } = new("");

    /// <summary>Authorizes every request to the backend.</summary>
    public ReactiveProperty<string> AuthorizationId { get; } = new("");

    public IReadOnlyReactiveProperty<bool> HasFetchedPlayerData => hasFetchedPlayerData;

    public IReadOnlyReactiveProperty<bool> HasFetchedDailyReward => hasFetchedDailyReward;

    /// <summary>The program's version, without a pre-release suffix.</summary>
    public static string GetCurrentClientVersion() => World.Current.Options.AppVersion.Split('-')[0];

    public void SetConnectedAccount(string account) => ConnectedAccount.Value = account;

    public void SetSessionId(string sessionId) => SessionId.Value = sessionId;

    public void SetSaveGameId(string playerId)
    {
        SaveGameId.Value = playerId;
        World.Current.Log.Info($"Player ID set to: {playerId}");
    }

    public void SetHasFetchedPlayerData(bool value) => hasFetchedPlayerData.Value = value;

    public void SetHasFetchedDailyReward(bool value) => hasFetchedDailyReward.Value = value;
}
