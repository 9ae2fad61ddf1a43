namespace Borvane.Client.Services;

/// <summary>Connects the game with the player's account on the platform.</summary>
public sealed class NexaportConnectorViewModel
{
    /// <summary>A connection was asked for, and has not come yet.</summary>
    public ReactiveProperty<bool> IsWaitingNexaportConnection { get; } = new();

    /// <summary>Signed in, with a region to play in.</summary>
    public ReactiveProperty<bool> HasNexaportLoginCompleted { get; } = new();
}
