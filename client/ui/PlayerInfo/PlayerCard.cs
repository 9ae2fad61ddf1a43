using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Ui;

/// <summary>
/// Builds the player's card: picture, name and wallet. Clicking it opens the page where players can change them, except offline.
/// </summary>
public static class PlayerCard
{
    private const string Stranger = "bao";

    /// <summary>Longer names get smaller letters, as the lobby shows more beside the card.</summary>
    private const float WidestName = 200;

    /// <param name="profilePage">The page where players change their profile.</param>
    public static PlayerInfoView AddPlayerCard(this Widget into, OpenUrl profilePage)
    {
        var card = into.Add(new Button { Height = 70, Padding = new(9, 20, 7, 7), Skin = CardSkin.Glass }, "player");
        var row = card.Add(new Row { Gap = 14 });
        var frame = row.Add(new Stack { Width = 54, Height = 54, Skin = Plate.Sign });
        var image = frame.Add(new Picture { Width = 48, Height = 48, Corner = 11, Shown = FighterPictures.FindBust(Stranger) });
        var words = row.Add(new Column { Gap = 1 });
        var names = words.Add(new Row { Gap = 6, Anchor = At.Left });
        var name = names.AddLabel(TextStyle.Row);
        name.Width = Length.Content with { AtMost = WidestName };
        var tag = names.AddLabel(TextStyle.Small with { Size = 16, Color = Palette.Soft });
        var account = words.AddLabel(TextStyle.Note);
        account.Anchor = At.Left;
        card.Object.Add(new WidgetGroup { IsInteractable = OpenUrl.HasPlatform });
        card.Object.Add(new PlayerInfoViewModelProvider { OpenUrl = profilePage });
        return card.Object.Add(new PlayerInfoView { PlayerName = name, PlayerTag = tag, ConnectedAccount = account, Image = image, ProfileSelectable = card });
    }
}
