using System.Reactive;
using System.Reactive.Linq;
using Borvane.Client.Services;
using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>Says whatever it is told about whether the player is signed in.</summary>
internal sealed class StandInLogin(bool isLoggedIn = false) : ILoginService
{
    public ReactiveProperty<bool> IsLoggedIn { get; } = new(isLoggedIn);

    IReadOnlyReactiveProperty<bool> ILoginService.IsLoggedIn => IsLoggedIn;

    /// <summary>The session of somebody for whom a backend answers.</summary>
    public static SessionModel SignedIn()
    {
        var session = new SessionModel();
        session.AuthorizationId.Value = "key";
        return session;
    }

    public IObservable<Unit> NexaportLogin(NexaportAccessToken accessToken) => Observable.Never<Unit>();

    public IObservable<Unit> Disconnect() => Observable.Never<Unit>();
}
