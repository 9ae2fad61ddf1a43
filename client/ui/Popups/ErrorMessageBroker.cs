using Borvane.Client.Flow.State;
using Borvane.Client.Services;

namespace Borvane.Client.Ui;

/// <summary>
/// Lets a part of the client report an error that another part shows. The handler that was registered last is asked first.
/// </summary>
public sealed class ErrorMessageBroker
{
    private readonly Dictionary<Type, List<Func<Exception, IObservable<Unit>>>> errorHandlers = [];

    /// <summary>Registers a handler for errors of exactly this type. Disposing the result removes it.</summary>
    public IDisposable RegisterHandler<T>(Func<T, IObservable<Unit>> handler)
        where T : Exception
    {
        IObservable<Unit> Handle(Exception error) => handler((T)error);
        if (!errorHandlers.TryGetValue(typeof(T), out var handlers))
            errorHandlers[typeof(T)] = handlers = [];

        handlers.Add(Handle);
        return Disposable.Create(() => handlers.Remove(Handle));
    }

    /// <summary>Emits a value once a handler has dealt with the error. Fails when none does.</summary>
    public IObservable<Unit> ThrowError<T>(T error)
        where T : Exception
    {
        var handlers = errorHandlers.GetValueOrDefault(typeof(T))?.ToArray() ?? [];
        if (handlers.Length == 0)
            World.Current.Log.Error($"No handlers found for {typeof(T).Name}");

        return handlers.Reverse().Select(handler => Observable.Defer(() => handler(error))).Concat().FirstAsync();
    }
}

/// <summary>What happened to the connection to the match server.</summary>
public enum ConnectionStatus
{
    Unhandled = 0,
    DisconnectedFromServer = 1,
}

public sealed class ConnectionException(ConnectionStatus status) : Exception($"Server connection is {status}")
{
    public ConnectionStatus Status { get; } = status;
}

/// <summary>
/// Shows errors in the generic popup. Errors that don't concern the match wait until the player is back in the menus.
/// </summary>
public static class ErrorMessageHelper
{
    private const GenericPopupActions CloseOrOk = GenericPopupActions.Close | GenericPopupActions.Ok;
    private const double SecondsToRetry = 10;

    /// <summary>
    /// Shows why a request to the backend failed. If the player is no longer signed in there, the program then restarts.
    /// </summary>
    public static IObservable<Unit> HandleApiError(ApiException exception) => Report(exception, okTerm: null).AsUnit();

    /// <summary>If the request fails, shows why, and emits a value when the player has read it.</summary>
    public static IObservable<Unit> OrExplain(this IObservable<Unit> request) => request.Catch((Exception error) => Explain(error));

    /// <summary>
    /// For requests that the game can't go on without. If one fails, the player sees why, and it is repeated: at once if the
    /// player asks for that, or after some seconds if they only close the popup.
    /// </summary>
    public static IObservable<Unit> OrRetry(this IObservable<Unit> request) => request.Catch((Exception error) =>
        Report(ToApiError(error), ScriptTerms.btn_retry)
            .SelectMany(isAtOnce => isAtOnce ? Observable.Return(0L) : World.Current.After(SecondsToRetry))
            .SelectMany(_ => request.OrRetry()));

    /// <summary>Shows the error of an operation that needs the backend.</summary>
    public static IObservable<Unit> Explain(Exception error) => HandleApiError(ToApiError(error));

    /// <summary>
    /// Shows the error of a request to change the player's account. Without a clear answer, the backend may have made the change.
    /// </summary>
    public static IObservable<Unit> ExplainChange(Exception error)
    {
        var failure = ToApiError(error);
        return failure.ApiErrorCode is ApiErrorCode.RequestTimeout or ApiErrorCode.Unknown
            ? ShowErrorMessage(ScriptTerms.api_error_change_unconfirmed)
            : HandleApiError(failure);
    }

    public static IObservable<Unit> ShowErrorMessage(string descriptionTerm) => WhenInMenus().SelectMany(_ => ShowMatchError(descriptionTerm));

    /// <summary>Shows an error of the match itself, even during the match.</summary>
    public static IObservable<Unit> ShowMatchError(string descriptionTerm) => Show(new()
    {
        Header = ScriptTerms.title_error,
        Desc = descriptionTerm,
        IsLocalized = true,
        PopupActions = CloseOrOk,
    }).AsUnit();

    /// <summary>Restarts the program.</summary>
    public static void Reload()
    {
        World.Current.Log.Info("Reloading app");
        Relaunch.Ask(World.Current);
    }

    /// <summary>Any error other than a failed request is a bug, so it is logged.</summary>
    private static ApiException ToApiError(Exception error)
    {
        if (error is not WebRequestException failure)
        {
            World.Current.Log.Exception(error, typeof(ErrorMessageHelper));
            failure = new RefusedReplyException(error.Message);
        }

        return new(failure, failure.Status);
    }

    private static IObservable<bool> Report(ApiException exception, string? okTerm) => WhenInMenus().SelectMany(_ => Show(new()
    {
        Header = ScriptTerms.title_error,
        Desc = exception.ApiErrorCode switch
        {
            ApiErrorCode.RequestTimeout => ScriptTerms.api_error_request_timeout,
            ApiErrorCode.NotLoggedIn => ScriptTerms.api_error_not_logged_in,
            ApiErrorCode.NoInternetConnection => ScriptTerms.api_error_no_internet_connection,
            ApiErrorCode.Unauthorized => ScriptTerms.api_error_unauthorized,
            ApiErrorCode.BadRequest => ScriptTerms.api_error_bad_request,
            _ => ScriptTerms.api_error_unknown,
        },
        OkButtonText = okTerm,
        IsLocalized = true,
        PopupActions = CloseOrOk,
    })).Do(_ =>
    {
        if (exception.ApiErrorCode == ApiErrorCode.Unauthorized)
            Reload();
    });

    private static IObservable<Unit> WhenInMenus() => Observable.Defer(() => ServiceLocator.TryResolve<IClientStateMachine>(out var flow)
        ? flow.State.FirstAsync(static state => state == ClientState.Start).AsUnit()
        : Observable.Return(Unit.Default));

    private static IObservable<bool> Show(GenericPopupOptions error) => ServiceLocator.Resolve<ErrorPopupManager>().EnqueueError(error);
}

/// <summary>Restarts the program.</summary>
public static class Relaunch
{
    /// <summary>The exit code of a client that has to be started again.</summary>
    public const int ExitCode = 75;

    public static void Ask(World world) => world.Quit(ExitCode);
}
