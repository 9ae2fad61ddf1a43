namespace Borvane.Client.Flow.State;

/// <summary>What happens between states. Each runs when somebody listens, and gives one value when it is done.</summary>
public interface IActionFactory
{
    /// <summary>From a match back to the lobby.</summary>
    IObservable<Unit> DoCleanUpMatch();

    /// <summary>From a match to the search for the next.</summary>
    IObservable<Unit> DoRestartMatch();

    /// <summary>Ends the connection and all that came with it.</summary>
    IObservable<Unit> DoDestroyWorld();

    IObservable<bool> DoReconnect();

    IObservable<Unit> UnloadMatchMaking();

    /// <summary>Back to the lobby after a failure, when the match is torn down already.</summary>
    IObservable<Unit> DoNavigateBackOnMatchFail();
}
