using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Ui;

/// <summary>Builds the sign-in: the game's name, and a box in which the player connects the wallet.</summary>
public static class SignIn
{
    private const float Width = 460;
    private const float Edge = 50;

    private static readonly string[] Heroes = ["cyber", "warrior", "bao"];

    /// <summary>Adds it to a screen, below that screen's navigator.</summary>
    public static ConnectWalletPopupViewModelProvider AddTo(Widget screen, Route lobbyRoute, OpenUrl nexaport, OpenUrl community)
    {
        var place = screen.AddLayer("sign-in");
        var box = Box.Open(place, Awning.Shop, Width);
        box.Darkness = 0;
        box.Frame.Anchor = At.Right;
        box.Frame.Offset = new(-Edge, 0);
        var beside = box.Add(new Stack { Width = Length.Fill, Height = Length.Fill, Padding = new(Edge, Width + Edge * 2, Edge, 0) });
        beside.Add(new Logo { Anchor = At.TopLeft, Size = 96 });

        var connecting = box.Content.Add(new Column { Width = Length.Fill, Gap = 14 }, "connecting");
        AddLine(connecting, TextStyle.BoxTitle, ScriptTerms.ui_popup_wallet_title);
        AddLine(connecting, TextStyle.Text with { Size = 19 }, ScriptTerms.ui_popup_wallet_connect);
        var heroes = connecting.Add(new Row { Gap = -18 }, "heroes");
        foreach (var hero in Heroes)
            heroes.Add(new Picture { Shown = FighterPictures.FindBust(hero), Width = 118, Height = 107 }, hero);

        var connect = AddButton(connecting, Paint.Honey, ScriptTerms.btn_connect_wallet, ButtonSize.Large);
        var meet = AddButton(box.Content, Paint.Slate, ScriptTerms.ui_gen_go_to_discord);
        var visit = AddButton(box.Content, Paint.Slate, ScriptTerms.btn_visit_nexaport);
        var view = box.Object.Add(new ConnectWalletPopupView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            ConnectButton = connect,
            DiscordButton = meet,
            GoToNexaportButton = visit,
            WalletConnect = connecting,
            Lobby = lobbyRoute.View.Get<WidgetGroup>(),
        });
        return place.Object.Add(new ConnectWalletPopupViewModelProvider
        {
            PopUpRoute = box.AddRoute(place, view),
            LobbyRoute = lobbyRoute,
            OpenNexaportUrl = nexaport,
            OpenCommunityUrl = community,
        });
    }

    private static void AddLine(Column into, TextStyle style, string term) => into.AddParagraph(style, term).Align = TextAlign.Center;

    private static Button AddButton(Column into, Paint paint, string term, ButtonSize? size = null)
    {
        var button = into.AddButton(paint, term, size: size);
        button.Width = Length.Fill;
        return button;
    }
}
