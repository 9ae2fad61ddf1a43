using System.Reactive;
using System.Reactive.Linq;
using Borvane.Client.Services;
using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>A login service that never responds. The test sets whether the player is logged in.</summary>
internal sealed class StandInLogin(bool isLoggedIn = false) : ILoginService
{
    public ReactiveProperty<bool> IsLoggedIn { get; } = new(isLoggedIn);

    IReadOnlyReactiveProperty<bool> ILoginService.IsLoggedIn => IsLoggedIn;

    /// <summary>Returns the session of a player who is signed in.</summary>
    public static SessionModel SignedIn()
    {
        var session = new SessionModel();
        session.AuthorizationId.Value = "key";
        return session;
    }

    public IObservable<Unit> NexaportLogin(NexaportAccessToken accessToken) => Observable.Never<Unit>();

    public IObservable<Unit> Disconnect() => Observable.Never<Unit>();
}
