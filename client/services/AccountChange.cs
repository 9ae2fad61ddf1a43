using Borvane.Client.Ui;

namespace Borvane.Client.Services;

/// <summary>How all that is claimed, made, opened, bought or equipped comes to its end.</summary>
internal static class AccountChange
{
    /// <summary>
    /// Takes over a success, or says why there is none. It never fails, and goes on when the player has seen what came of it.
    /// </summary>
    /// <param name="refuse">Says what a refusal means; none for a success.</param>
    /// <param name="askProgress">Asks how things stand where there was no success: it may have been booked all the same.</param>
    public static IObservable<Unit> Settle<T>(
        this IObservable<T> request,
        Func<T, IObservable<Unit>?> refuse,
        Func<T, IObservable<Unit>> take,
        Func<IObservable<Unit>>? askProgress = null) => request
        .SelectMany(reply => refuse(reply) is { } refusal ? refusal.Select(static _ => false) : take(reply).Select(static _ => true))
        .Catch((Exception error) => ErrorMessageHelper.Explain(error).Select(static _ => false))
        .SelectMany(isDone => isDone || askProgress is null
            ? Observable.Return(Unit.Default)
            : Observable.Defer(askProgress).Catch(static (WebRequestException _) => Observable.Return(Unit.Default)));
}
