using Borvane.Client.Ui;

namespace Borvane.Client.Services;

/// <summary>Handles the replies to requests that change the player's account, such as claims, purchases and crafting.</summary>
internal static class AccountChange
{
    /// <summary>
    /// Applies a successful reply, or shows why the request failed. It never fails itself, and emits a value when the player has
    /// seen the result.
    /// </summary>
    /// <param name="refuse">Shows why the backend refused. Returns null for a success.</param>
    /// <param name="askProgress">Fetches the current state after a failure, as the backend may have made the change anyway.</param>
    public static IObservable<Unit> Settle<T>(
        this IObservable<T> request,
        Func<T, IObservable<Unit>?> refuse,
        Func<T, IObservable<Unit>> take,
        Func<IObservable<Unit>>? askProgress = null) => request
        .SelectMany(reply => refuse(reply) is { } refusal ? refusal.Select(static _ => false) : take(reply).Select(static _ => true))
        .Catch((Exception error) => ErrorMessageHelper.ExplainChange(error).Select(static _ => false))
        .SelectMany(isDone => isDone || askProgress is null
            ? Observable.Return(Unit.Default)
            : Observable.Defer(askProgress).Catch(static (WebRequestException _) => Observable.Return(Unit.Default)));

    /// <summary>
    /// Fails on a success without the promised content. An empty reply looks like one, and doesn't tell whether the change was made.
    /// </summary>
    public static IObservable<T> RefuseIf<T>(this IObservable<T> request, Func<T, bool> isEmpty) => request.Do(reply =>
    {
        if (isEmpty(reply))
            throw new RefusedReplyException("The backend returned no result of the change.");
    });
}
