using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Lobby;

/// <summary>Builds the popup for private matches, where friends join by a code.</summary>
public static class PrivateMatchScreen
{
    private const string CodeLetters = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

    public static PopUpRoute AddTo(Widget screen)
    {
        var place = screen.AddLayer("private matches");
        var box = Box.Open(place, Awning.Shop, 812, canClose: true);
        GenericPopup.AddLine(box, TextStyle.BoxTitle, ScriptTerms.ui_lobby_custom_matches);
        GenericPopup.AddLine(box, TextStyle.Text, ScriptTerms.ui_label_match_code);
        var code = box.Content.AddCode(PrivateMatchView.REQUIRED_INPUT_LENGTH, CodeLetters);
        var answer = GenericPopup.AddLine(box, TextStyle.Text);
        var joins = AddButtonRow(box);
        var (play, watch) = AddJoins(joins);
        var create = AddButtonRow(box).AddWideButton(Paint.Slate, ScriptTerms.btn_create_match, Icons.Add);

        var above = place.AddLayer("above");
        var navigator = above.Object.Add(new NavigatorViewModelProvider());
        var errors = GenericPopup.AddTo(above);
        place.Object.Add(new PrivateMatchModelViewProvider
        {
            SubNavigator = navigator, CreateMatchRoute = AddOwnMatch(above), GenericPopupViewModelProvider = errors,
        });
        var view = box.Object.Add(new PrivateMatchView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            DefaultControl = code,
            JoinAsPlayerButton = play,
            JoinAsSpectatorButton = watch,
            CreateMatchButton = create,
            CloseButton = box.Close!,
            MatchCodeField = code,
            JoinMatchResponseText = answer,
        });
        return box.AddRoute(place, view);
    }

    private static PopUpRoute AddOwnMatch(Widget above)
    {
        var place = above.AddLayer("own match");
        var box = Box.Open(place, Awning.Shop, 812);
        GenericPopup.AddLine(box, TextStyle.BoxTitle, ScriptTerms.ui_popup_create_match_header);
        GenericPopup.AddLine(box, TextStyle.Text, ScriptTerms.ui_label_match_start_description);
        var line = box.Content.Add(new Row { Gap = 16 });
        var code = line.AddLabel(TextStyle.Huge);
        var copy = CopyTextUi.AddTo(line, At.Right);
        var counts = box.Content.Add(new Row { Gap = 30 });
        var players = AddCount(counts, Icons.Person);
        var spectators = AddCount(counts, Icons.Visibility);
        var (play, watch) = AddJoins(AddButtonRow(box));
        var cancel = AddButtonRow(box).AddWideButton(Paint.Tile, ScriptTerms.btn_cancel_match);
        var view = box.Object.Add(new CreateMatchPopupView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()),
            DefaultControl = play,
            JoinAsPlayer = play,
            JoinAsSpectator = watch,
            CancelMatch = cancel,
            MatchId = code,
            PlayerCount = players,
            SpectatorCount = spectators,
            CopyMatchCode = copy,
        });
        var route = box.AddRoute(place, view);
        place.Object.Add(new CreateMatchPopupModelProvider { PopUpRoute = route });
        return route;
    }

    private static Row AddButtonRow(Box box) => box.Content.Add(new Row { Gap = 20, Width = Length.Fill });

    private static (Button Play, Button Watch) AddJoins(Row row) =>
        (row.AddWideButton(Paint.Honey, ScriptTerms.btn_join_as_player), row.AddWideButton(Paint.Slate, ScriptTerms.btn_join_as_spectator, Icons.Visibility));

    private static Label AddCount(Row into, string icon)
    {
        var part = into.Add(new Row { Gap = 8 });
        part.AddIcon(icon, 28);
        return part.AddLabel(TextStyle.Caption);
    }
}
