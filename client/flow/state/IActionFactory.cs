namespace Borvane.Client.Flow.State;

/// <summary>The actions between states. Each runs on subscription, and emits one value when it is done.</summary>
public interface IActionFactory
{
    /// <summary>Goes from a match back to the lobby.</summary>
    IObservable<Unit> DoCleanUpMatch();

    /// <summary>Goes from a match to the search for the next.</summary>
    IObservable<Unit> DoRestartMatch();

    /// <summary>Ends the connection and resets everything that belongs to the match.</summary>
    IObservable<Unit> DoDestroyWorld();

    IObservable<bool> DoReconnect();

    IObservable<Unit> UnloadMatchMaking();

    /// <summary>Goes back to the lobby after a failure, when everything is reset already.</summary>
    IObservable<Unit> DoNavigateBackOnMatchFail();
}
