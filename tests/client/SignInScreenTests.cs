using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Tests.Gallery;
using WQZ;

namespace Borvane.Tests.Client;

public sealed class SignInScreenTests : IDisposable
{
    private readonly List<string> pages = [];
    private readonly World world;
    private readonly NexaportConnectorViewModel connector = new(new Navigator(), new EmptyRoute(), new OpenUrl { DefaultUrlSettings = new("") });
    private readonly SessionModel session = new();
    private readonly StandInLogin login = new();
    private readonly PanelRoute lobby;
    private readonly ConnectWalletPopupView view;

    public SignInScreenTests()
    {
        world = new(new WorldOptions { Content = GameContent.All, OpenPage = pages.Add });
        (lobby, view) = world.Run(() =>
        {
            ServiceLocator.Register(new AccessTokenModel());
            ServiceLocator.Register(new PlatformModel());
            ServiceLocator.Register(connector);
            ServiceLocator.Register(session);
            ServiceLocator.Register<ILoginService>(login);
            var screen = new SceneObject("lobby").Add(new ScreenRoot());
            var home = screen.Object.Add(new PanelRoute { View = screen.Add(new Stack()).Object.Add(new EmptyReactiveView()) });
            var page = screen.Object.Add(new OpenUrl
            {
                DefaultUrlSettings = new("https://meet.example"),
                PlatformOverrideUrlSettings =
                [
                    new(PlatformModel.PlatformFlag.WebGl, new("https://meet.example/web")),
                    new(PlatformModel.PlatformFlag.AndroidApk | PlatformModel.PlatformFlag.GooglePlay, new("https://meet.example/all")),
                ],
            });
            var signIn = SignIn.AddTo(screen, home, page, page);
            screen.Object.Add(new NavigatorViewModelProvider { InitialRoute = signIn.PopUpRoute });
            world.Place(screen.Object);
            return (home, screen.Object.GetInChildren<ConnectWalletPopupView>()!);
        });
        Steps();
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void Each_press_opens_the_sign_in_page_with_a_new_token()
    {
        Assert.Same(view.ConnectButton.Object, world.Selection.Selected);
        world.Run(view.ConnectButton.Use);
        world.Run(view.ConnectButton.Use);
        world.Run(view.DiscordButton.Use);

        Assert.All(pages.Take(2), page => Assert.Matches("^https://nexaport.example//external-login/android/[0-9a-f-]{36}$", page));
        Assert.EndsWith(world.Settings.Get("login_token", ""), pages[1]);
        Assert.Equal([pages[0], pages[1], "https://meet.example/all"], pages.Distinct());
    }

    [Fact]
    public void The_sign_in_page_is_not_opened_again_while_the_game_connects()
    {
        connector.IsWaitingNexaportConnection.Value = true;
        world.Run(view.ConnectButton.Use);
        Assert.Empty(pages);

        connector.IsWaitingNexaportConnection.Value = false;
        world.Run(view.ConnectButton.Use);
        Assert.Single(pages);
    }

    [Fact]
    public void A_connected_player_is_not_asked_to_connect_again_and_enters_the_lobby_after_the_login()
    {
        connector.HasNexaportLoginCompleted.Value = true;
        Assert.True(view.WalletConnect.Object.IsActive);

        session.SetConnectedAccount("0x12");
        connector.HasNexaportLoginCompleted.SetValueAndForceNotify(true);
        Assert.False(view.WalletConnect.Object.IsActive);

        world.Run(() => login.IsLoggedIn.Value = true);
        Steps();
        Assert.True(lobby.View.IsInteractable);
        Assert.False(view.IsActivated);
    }

    private void Steps()
    {
        for (var step = 0; step < 10; step++)
            world.Step(0.1);
    }
}
