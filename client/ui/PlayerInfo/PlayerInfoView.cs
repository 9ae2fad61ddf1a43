using Borvane.Client.Ui.Pictures;
using PlayerProfile;

namespace Borvane.Client.Ui;

/// <summary>Shows the player's card.</summary>
public sealed class PlayerInfoView : ReactiveView<PlayerInfoViewModel>
{
    /// <summary>How many characters of a wallet's address are shown at each end.</summary>
    private const int ShownEnd = 4;

    private ScreenPicture? originalPicture;

    public required Label PlayerName { get; init; }

    public required Label PlayerTag { get; init; }

    public required Label ConnectedAccount { get; init; }

    /// <summary>Created with the picture for players who have none of their own.</summary>
    public required Picture Image { get; init; }

    /// <summary>The whole card.</summary>
    public required Button ProfileSelectable { get; init; }

    /// <summary>Downloads the file at an address.</summary>
    public Func<string, IObservable<byte[]>> Download { get; init; } = WebPicture.Download;

    protected override void Created()
    {
        base.Created();
        originalPicture = Image.Shown;
        WhenActivated((player, group) =>
        {
            player.GoToSetProfileUrl.BindTo(ProfileSelectable).AddTo(group);
            player.ConnectedAccount.Listen(this, group, account => ConnectedAccount.Text = Shorten(account));
            player.Profile.Listen(this, group, ShowName);
            player.Profile
                .Select(profile => profile.ProfilePicUrl)
                .DistinctUntilChanged()
                .Select(Find)
                .Switch()
                .Listen(this, group, picture => Image.Shown = picture);
        });
    }

    private static string Shorten(string account) =>
        account.Length <= 2 * ShownEnd ? account : $"{account[..ShownEnd]}...{account[^ShownEnd..]}";

    private void ShowName(Profile profile)
    {
        PlayerName.SetPlain(profile.HasProfile ? profile.PlayerName : ScriptLocalization.ui_player_info_name_placeholder);
        PlayerTag.Text = profile.HasProfile ? $"#{profile.Tag:d4}" : "";
    }

    /// <summary>Emits the picture at an address. If it can't be loaded, the shown one stays.</summary>
    private IObservable<ScreenPicture?> Find(string? address) => WebPicture.IsAddress(address)
        ? Download(address).Select(WebPicture.Read).Catch((Exception error) =>
        {
            Log.Warning($"The player's picture can't be shown: {error.Message}", this);
            return Observable.Empty<ScreenPicture>();
        })
        : Observable.Return(originalPicture);
}
