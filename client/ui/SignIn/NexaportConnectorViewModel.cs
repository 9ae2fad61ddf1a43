using System.Collections.Specialized;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Web;
using Borvane.Client.Flow.Matchmaking;
using Borvane.Client.Services;
using Borvane.Game.Core;
using PlayerProfile;

namespace Borvane.Client.Ui;

/// <summary>
/// Signs the player in with the platform's token, or shows the sign-in if there is none. After that, it finds the best region to
/// play in and fetches the player's profile.
/// </summary>
public sealed class NexaportConnectorViewModel : IActivatableViewModel
{
    private readonly OpenUrl downloadNexaportUrl;

    /// <param name="downloadNexaportUrl">The page that offers a newer version.</param>
    public NexaportConnectorViewModel(Navigator navigator, IRoute connectRoute, OpenUrl downloadNexaportUrl)
    {
        this.downloadNexaportUrl = downloadNexaportUrl;
        this.WhenActivated((CompositeDisposable group) =>
        {
            var accessTokenModel = ServiceLocator.Resolve<AccessTokenModel>();
            LoginCommand = new AsyncReactiveCommand<NexaportAccessToken>().AddTo(group);
            LoginCommand.Subscribe(Login).AddTo(group);

            // If there is a token already, the sign-in isn't shown while that is checked.
            var isTried = new ReactiveProperty<bool>(accessTokenModel.AccessToken.Value is null).AddTo(group);
            accessTokenModel.AccessToken.WhereNotNull().Listen(this, group, token =>
            {
                if (!ProfileLoader.IsEmbedded(ProfileLoader.GetProfile()))
                    accessTokenModel.SaveAccessToken(token);

                LoginCommand.Execute(token);
            });
            LoginCommand.CanExecute.FirstTrue().Listen(this, group, _ => isTried.Value = true);
            isTried.FirstTrue()
                .SelectMany(_ => LoginService.IsLoggedIn)
                .Select(isLoggedIn => isLoggedIn ? Enter() : Observable.Defer(() => Ask(navigator, connectRoute)))
                .Switch()
                .Subscribe(static _ => { }, error => World.Current.Log.Exception(error, this))
                .AddTo(group);
        });
    }

    public ViewModelActivator Activator { get; } = new();

    /// <summary>True while the backend checks the platform's token.</summary>
    public ReactiveProperty<bool> IsWaitingNexaportConnection { get; } = new();

    /// <summary>Whether the player is signed in and has a region to play in.</summary>
    public ReactiveProperty<bool> HasNexaportLoginCompleted { get; } = new();

    public AsyncReactiveCommand<NexaportAccessToken> LoginCommand { get; private set; } = null!;

    private static ILoginService LoginService => ServiceLocator.Resolve<ILoginService>();

    private static SessionModel Session => ServiceLocator.Resolve<SessionModel>();

    private IObservable<Unit> Ask(Navigator navigator, IRoute connectRoute)
    {
        HasNexaportLoginCompleted.Value = false;
        return navigator.NavigateTo(connectRoute);
    }

    private IObservable<Unit> Enter() => FindRegion()
        .Do(_ => HasNexaportLoginCompleted.SetValueAndForceNotify(true))
        .SelectMany(_ => Session.ConnectedAccount.Value.Length == 0
            ? Observable.Return(Unit.Default)
            : ServiceLocator.Resolve<IPlayerProfileRepository>().FetchPlayerProfile(Session.ConnectedAccount.Value).UntilAnswered().AsUnit());

    private static IObservable<Unit> FindRegion()
    {
        var matchmaking = ServiceLocator.Resolve<IMatchmakingApi>();
        return Observable.Defer(() => matchmaking.IsValidRegion(GameLiftPinger.GetRegion()))
            .SelectMany(isValid => isValid ? Observable.Return(Unit.Default) : matchmaking.GetRegions().SelectMany(GameLiftPinger.FindBestRegion))
            .UntilAnswered();
    }

    /// <summary>A backend that can't be reached has not refused the token, so the same one is tried again.</summary>
    private IObservable<Unit> Login(NexaportAccessToken token)
    {
        if (Session.AuthorizationId.Value.Length > 0)
        {
            IsWaitingNexaportConnection.Value = false;
            return Observable.Return(Unit.Default);
        }

        IsWaitingNexaportConnection.Value = true;
        return LoginService.NexaportLogin(token)
            .Catch((Wallet.LoginException error) => Explain(error))
            .Catch((WebRequestException error) => error.Status is 401 or 403 ? Forget(ScriptTerms.api_error_unauthorized) : Observable.Throw<Unit>(error))
            .OrRetry()
            .Finally(() => IsWaitingNexaportConnection.Value = false);
    }

    /// <summary>Shows why the backend refuses the player, and what they can do about it.</summary>
    private IObservable<Unit> Explain(Wallet.LoginException error) => (LoginRefusal)error.Status switch
    {
        LoginRefusal.ClientUpdateRequired => OfferUpdate(),
        LoginRefusal.Maintenance => ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_under_maintenance_error),
        LoginRefusal.IdentityNotVerified => Forget(ScriptTerms.api_error_unauthorized),
        _ => Forget(ScriptTerms.api_error_session_expired),
    };

    /// <summary>Deletes a token that was refused, as it would be refused again. The player has to get another one.</summary>
    private static IObservable<Unit> Forget(string reason)
    {
        var tokens = ServiceLocator.Resolve<AccessTokenModel>();
        tokens.ClearAccessToken();
        tokens.AccessToken.Value = null;
        return ErrorMessageHelper.ShowErrorMessage(reason);
    }

    private IObservable<Unit> OfferUpdate() => ServiceLocator.Resolve<ErrorPopupManager>().EnqueueError(new()
    {
        Header = ScriptTerms.title_error,
        Desc = ScriptTerms.ui_old_apk_version_error,
        OkButtonText = ScriptTerms.download_apk_from_google_play,
        PopupActions = GenericPopupActions.Close | GenericPopupActions.Ok,
        IsLocalized = true,
    }).Do(isWanted =>
    {
        if (isWanted)
            downloadNexaportUrl.Open();
    }).AsUnit();

    private enum LoginRefusal
    {
        ClientUpdateRequired = 1,
        Maintenance = 2,
        IdentityNotVerified = 5,
    }
}

/// <summary>Makes the connector, which lives as long as its scene, and takes the platform's answers.</summary>
public sealed class NexaportConnectorViewModelProvider : ReactiveViewModelProvider<NexaportConnectorViewModel>
{
    private readonly SerialDisposable errorMessageDisposable = new();
    private NexaportConnectorViewModel? viewModel;

    /// <summary>The sign-in screen.</summary>
    public required Route ConnectRoute { get; init; }

    public required LoginLinks Links { get; init; }

    public required OpenUrl OpenNexaportUrl { get; init; }

    public override NexaportConnectorViewModel ViewModel => viewModel!;

    protected override void Created()
    {
        viewModel = new(Get<NavigatorViewModelProvider>()!.ViewModel, ConnectRoute, OpenNexaportUrl);
        ServiceLocator.Register(viewModel);
        Links.LinkActivated += DeepLinkActivated;
    }

    protected override void Started() => ViewModel.Activator.Activate().AddTo(this);

    protected override void Destroyed()
    {
        Links.LinkActivated -= DeepLinkActivated;
        errorMessageDisposable.Dispose();
        ServiceLocator.Unregister(viewModel!);
    }

    /// <summary>Accepts only the answer to the sign-in that is waiting for one, and only once.</summary>
    private void DeepLinkActivated(Uri link)
    {
        Log.Info($"Login deep link activated: {link.GetLeftPart(UriPartial.Path)}", this);
        var tokens = ServiceLocator.Resolve<AccessTokenModel>();
        var query = HttpUtility.ParseQueryString(link.Query);
        if (tokens.LoginToken.Value is not { } expected || !IsSame(query["login_token"], expected))
        {
            Refuse();
            return;
        }

        tokens.ClearLoginToken();
        try
        {
            tokens.SetAccessToken(Read(query));
        }
        catch (FormatException error)
        {
            Log.Error($"Error parsing login deep link: {error.Message}", this);
            Refuse();
        }
    }

    private static bool IsSame(string? given, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given ?? ""), Encoding.UTF8.GetBytes(expected));

    private static NexaportAccessToken Read(NameValueCollection query)
    {
        return new()
        {
            AccessToken = Need("access_token"),
            Expiry = long.Parse(Need("exp"), NumberStyles.None, CultureInfo.InvariantCulture),
            TokenId = Need("jti"),
            PlayerId = Need("player_id"),
            Scope = Need("scope"),
            TokenType = Need("token_type"),
            WalletAddress = Need("wallet_address") is { Length: > 0 } wallet ? wallet : throw new FormatException("The link has no wallet address."),
        };

        string Need(string name) => query[name] ?? throw new FormatException($"The link has no {name}.");
    }

    private void Refuse() => errorMessageDisposable.Disposable =
        ErrorMessageHelper.ShowErrorMessage(ScriptTerms.ui_nexaport_connector_error_invalid_access_token).Subscribe();
}
