using Borvane.Client.Services;
using PlayerProfile;

namespace Borvane.Client.Ui;

/// <summary>
/// The player's card. Players change it on the platform's page, so it is refreshed when the game gets the focus back.
/// </summary>
public sealed class PlayerInfoViewModel : IActivatableViewModel
{
    private const double SecondsBetweenRefreshes = 5;
    private const int MostFetches = 5;

    private readonly IPlayerProfileRepository profiles = ServiceLocator.Resolve<IPlayerProfileRepository>();
    private readonly SessionModel session = ServiceLocator.Resolve<SessionModel>();

    /// <param name="onFocus">Whether the game has the focus, given at each change.</param>
    public PlayerInfoViewModel(OpenUrl openUrl, IObservable<bool> onFocus) => this.WhenActivated((CompositeDisposable group) =>
    {
        GoToSetProfileUrl = new ReactiveCommand().AddTo(group);
        GoToSetProfileUrl.Listen(this, group, _ => openUrl.Open());
        onFocus.DistinctUntilChanged()
            .WhereTrue()
            .Do(_ => World.Current.Log.Info("[PlayerInfoViewModel] Gained focus"))
            .ThrottleFirst(SecondsBetweenRefreshes)
            .SelectMany(_ => RefreshPlayerProfile(session))
            .Listen(this, group, static _ => { });
    });

    public ViewModelActivator Activator { get; } = new();

    public IReadOnlyReactiveProperty<Profile> Profile => profiles.Profile;

    /// <summary>The wallet's address.</summary>
    public IReadOnlyReactiveProperty<string> ConnectedAccount => session.ConnectedAccount;

    public ReactiveCommand GoToSetProfileUrl { get; private set; } = null!;

    /// <summary>
    /// Fetches the profile a few times until it has changed. Emits one value, even if it never changes or a request fails.
    /// </summary>
    public static IObservable<Unit> RefreshPlayerProfile(SessionModel sessionModel)
    {
        if (!ServiceLocator.Resolve<ILoginService>().IsLoggedIn.Value)
            return Observable.Return(Unit.Default);

        var profiles = ServiceLocator.Resolve<IPlayerProfileRepository>();
        var known = profiles.Profile.Value;
        return Observable.Defer(() => profiles.FetchPlayerProfile(sessionModel.ConnectedAccount.Value))
            .RepeatWithBackOffWhen(profile => profile == known, MostFetches)
            .AsUnit()
            .Catch((Exception _) => Observable.Return(Unit.Default));
    }
}

/// <summary>Makes the view model of the player's card.</summary>
public sealed class PlayerInfoViewModelProvider : ReactiveViewModelProvider<PlayerInfoViewModel>
{
    /// <summary>The page where players change their profile.</summary>
    public required OpenUrl OpenUrl { get; init; }

    public override PlayerInfoViewModel ViewModel => field ??= new(OpenUrl, World.Watch(() => World.Input.HasFocus).Skip(1));
}
