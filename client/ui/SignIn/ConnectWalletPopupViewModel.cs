using Borvane.Client.Services;
using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>
/// Sends a player who is not signed in to the platform's page, and opens the lobby after the sign-in. The commands are new each
/// time the popup is shown.
/// </summary>
public sealed class ConnectWalletPopupViewModel : PopUpViewModel
{
    private readonly AccessTokenModel accessTokenModel = ServiceLocator.Resolve<AccessTokenModel>();

    public ConnectWalletPopupViewModel(IRoute route, Navigator navigator, OpenUrl openNexaportUrl, OpenUrl openCommunityUrl, IRoute lobbyRoute)
        : base(route) => this.WhenActivated((CompositeDisposable group) =>
    {
        NexaportConnector = ServiceLocator.Resolve<NexaportConnectorViewModel>();
        ConnectWalletCommand = new ReactiveCommand(NexaportConnector.IsWaitingNexaportConnection.Select(isWaiting => !isWaiting)).AddTo(group);
        ConnectWalletCommand.Listen(this, group, _ => OnConnectWallet());
        GoToDiscordCommand = new();
        GoToDiscordCommand.Listen(this, group, _ => openCommunityUrl.Open());
        VisitNexaportCommand = new();
        VisitNexaportCommand.Listen(this, group, _ => openNexaportUrl.Open());
        ServiceLocator.Resolve<ILoginService>().IsLoggedIn.WhereTrue().Listen(this, group, _ => navigator.NavigateAndReset(lobbyRoute));
    });

    public ReactiveCommand ConnectWalletCommand { get; private set; } = null!;

    public ReactiveCommand GoToDiscordCommand { get; private set; } = null!;

    public ReactiveCommand VisitNexaportCommand { get; private set; } = null!;

    public NexaportConnectorViewModel NexaportConnector { get; private set; } = null!;

    /// <summary>
    /// Opens the platform's page, which answers with a link back. If there is a token that the backend has not refused, as after
    /// maintenance, that is tried again instead.
    /// </summary>
    public void OnConnectWallet()
    {
        if (accessTokenModel.AccessToken.Value is { } token)
        {
            NexaportConnector.LoginCommand.Execute(token);
            return;
        }

        accessTokenModel.GenerateLoginToken();
        World.Current.OpenPage($"{ProfileLoader.GetProfile().Nexaport.BaseUrl}/external-login/android/{accessTokenModel.LoginToken.Value}");
    }
}

/// <summary>Makes the view model of the sign-in, and lets the connector find it.</summary>
public sealed class ConnectWalletPopupViewModelProvider : PopupViewModelProvider<ConnectWalletPopupViewModel>
{
    public required OpenUrl OpenNexaportUrl { get; init; }

    /// <summary>The community's page, where players meet.</summary>
    public required OpenUrl OpenCommunityUrl { get; init; }

    public required Route LobbyRoute { get; init; }

    protected override void Created() => ServiceLocator.Register(ViewModel);

    protected override void Destroyed() => ServiceLocator.Unregister(ViewModel);

    protected override ConnectWalletPopupViewModel Make() =>
        new(PopUpRoute, Navigator.Of(Object), OpenNexaportUrl, OpenCommunityUrl, LobbyRoute);
}
