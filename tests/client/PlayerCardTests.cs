using System.Reactive.Linq;
using System.Reactive.Subjects;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Tests.Gallery;
using PlayerProfile;
using WQZ;

namespace Borvane.Tests.Client;

public sealed class PlayerCardTests : IDisposable
{
    /// <summary>One white pixel.</summary>
    private static readonly byte[] Png = Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8/5+hHgAHggJ/PchI7wAAAABJRU5ErkJggg==");

    private readonly World world = new(new WorldOptions { Content = GameContent.All });
    private readonly Dictionary<string, Subject<byte[]>> downloads = [];
    private readonly Texture placeholder = new(1, 1, new byte[4]);
    private readonly SessionModel session = new();
    private readonly Profiles profiles;
    private readonly PlayerInfoView card;

    public PlayerCardTests() => (profiles, card) = world.Run(() =>
    {
        var profiles = new Profiles();
        ServiceLocator.Register(session);
        ServiceLocator.Register<IPlayerProfileRepository>(profiles);
        ServiceLocator.Register<ILoginService>(new StandInLogin(isLoggedIn: true));
        var button = new SceneObject("card").Add(new Button());
        button.Object.Add(new PlayerInfoViewModelProvider { OpenUrl = button.Object.Add(new OpenUrl { DefaultUrlSettings = new("https://me.example") }) });
        var view = button.Object.Add(new PlayerInfoView
        {
            PlayerName = button.Add(new Label()),
            PlayerTag = button.Add(new Label()),
            ConnectedAccount = button.Add(new Label()),
            Image = button.Add(new Picture { Shown = placeholder }),
            ProfileSelectable = button,
            Download = address => downloads[address] = new(),
        });
        world.Place(button.Object);
        world.Step(0.1);
        return (profiles, view);
    });

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(true, 7, "Ruby", "#0007")]
    [InlineData(true, 98765, "Ruby", "#98765")]
    [InlineData(false, 7, null, "")]
    public void The_card_shows_the_name_of_the_player(bool hasProfile, uint tag, string? name, string shownTag)
    {
        world.Run(() => profiles.Profile.Value = new() { PlayerName = "Ruby", HasProfile = hasProfile, Tag = tag });

        Assert.Equal((name ?? world.Run(() => ScriptLocalization.ui_player_info_name_placeholder), shownTag), (card.PlayerName.Text, card.PlayerTag.Text));
    }

    [Theory]
    [InlineData("12345678", "12345678")]
    [InlineData("walletaddress", "wall...ress")]
    public void A_long_wallet_address_is_shortened(string address, string shown)
    {
        session.SetConnectedAccount(address);

        Assert.Equal(shown, card.ConnectedAccount.Text);
    }

    [Fact]
    public void Only_the_newest_valid_picture_is_shown()
    {
        SetPicture("https://a.example/old.png");
        SetPicture("https://a.example/new.png");
        Deliver("new.png", Png);
        var shown = card.Image.Shown;
        Assert.NotSame(placeholder, shown);

        Deliver("old.png", Png);
        Assert.Same(shown, card.Image.Shown);

        SetPicture("https://a.example/broken.png");
        Deliver("broken.png", [1, 2, 3]);
        Assert.Same(shown, card.Image.Shown);
        SetPicture("https://a.example/gone.png");
        world.Run(() => downloads["https://a.example/gone.png"].OnError(new WebRequestException("404")));
        Assert.Same(shown, card.Image.Shown);

        SetPicture("file:///etc/passwd");
        Assert.Same(placeholder, card.Image.Shown);
        Assert.Equal(4, downloads.Count);
    }

    [Fact]
    public void The_profile_is_updated_when_the_player_returns_to_the_game()
    {
        Focus(false);
        Focus(true);
        Assert.Equal(1, profiles.Fetches);

        // Focus that returns so soon is ignored. The second request is a retry, as the profile has not changed yet.
        Focus(false);
        Focus(true);
        world.Step(1);
        Assert.Equal(2, profiles.Fetches);

        world.Run(() => profiles.Next = new() { PlayerName = "Renamed", HasProfile = true });
        for (var second = 0; second < 30; second++)
            world.Step(1);

        Assert.Equal((3, "Renamed"), (profiles.Fetches, card.PlayerName.Text));
    }

    private void SetPicture(string address) => world.Run(() => profiles.Profile.Value = new() { HasProfile = true, ProfilePicUrl = address });

    private void Deliver(string name, byte[] file) => world.Run(() => downloads["https://a.example/" + name].OnNext(file));

    private void Focus(bool hasFocus)
    {
        world.Input.HasFocus = hasFocus;
        world.Step(0.1);
        world.Step(0.1);
    }

    private sealed class Profiles : IPlayerProfileRepository
    {
        public Profiles() => Next = Profile.Value;

        public Profile Next { get; set; }

        public int Fetches { get; private set; }

        public IReactiveProperty<Profile> Profile { get; } = new ReactiveProperty<Profile>(new() { PlayerName = "Ruby" });

        public IObservable<Profile> FetchPlayerProfile(string walletAddress) => Observable.Defer(() =>
        {
            Fetches++;
            Profile.Value = Next;
            return Observable.Return(Next);
        });
    }
}
