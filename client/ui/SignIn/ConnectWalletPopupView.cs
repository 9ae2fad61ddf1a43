using Borvane.Client.Services;

namespace Borvane.Client.Ui;

/// <summary>Shows the sign-in. The part about connecting is hidden once the wallet is connected.</summary>
public sealed class ConnectWalletPopupView : PopupView<ConnectWalletPopupViewModel>
{
    public required Button ConnectButton { get; init; }

    public required Button DiscordButton { get; init; }

    public required Button GoToNexaportButton { get; init; }

    /// <summary>All widgets about connecting.</summary>
    public required Widget WalletConnect { get; init; }

    /// <summary>The lobby's controls, which are hidden until the player has signed in.</summary>
    public WidgetGroup? Lobby { get; init; }

    protected override SceneObject DefaultSelectable => ConnectButton.Object;

    protected override void Created()
    {
        base.Created();
        WhenActivated((signIn, group) =>
        {
            Lobby?.Opacity = 0;
            group.Add(Disposable.Create(() => Lobby?.Opacity = 1));
            signIn.ConnectWalletCommand.BindTo(ConnectButton).AddTo(group);
            signIn.GoToDiscordCommand.BindTo(DiscordButton).AddTo(group);
            signIn.VisitNexaportCommand.BindTo(GoToNexaportButton).AddTo(group);
            GoToNexaportButton.Object.IsActive = ServiceLocator.Resolve<PlatformModel>().SelectedPlatform.Value != PlatformModel.Platform.GooglePlay;

            var session = ServiceLocator.Resolve<SessionModel>();
            signIn.NexaportConnector.HasNexaportLoginCompleted.Listen(this, group, hasCompleted =>
                WalletConnect.Object.IsActive = !hasCompleted || string.IsNullOrEmpty(session.ConnectedAccount.Value));
        });
    }
}
