using System.Globalization;
using Borvane.Client.Match.Hud;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Character;
using Borvane.Game.Match;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>Builds the matchmaking screen: the village from high above, the Ring around it, and the number of players.</summary>
public static class MatchMakingScene
{
    private const int TipCount = 3;

    public static readonly SceneTemplate Scene = new(MatchScenes.MatchMaking, Build);

    private static void Build(Scene scene)
    {
        scene.Place(MatchNetwork.Make());
        VillageFromAbove.AddTo(scene);
        var place = scene.Place("search");
        var navigator = place.Add(new NavigatorViewModelProvider());
        var screen = place.Add(new ScreenRoot());
        var panel = AddPanel(screen);
        var route = place.Add(new PanelRoute { View = panel });
        navigator.InitialRoute = route;
        place.Add(new MatchMakingViewModelProvider
        {
            MatchFoundPanel = AddMatchFound(screen, panel.Object.Get<Widget>()!),
            MatchFailPopup = AddFailPopup(screen),
            MatchMakingPanelRoute = route,
        });
    }

    private static MatchMakingView AddPanel(Widget screen)
    {
        var panel = screen.AddLayer("panel");
        panel.AddLabel(TextStyle.Title with { Size = 44 }, ScriptTerms.match_making_title).Anchor = At.Top;
        panel.Object.GetInChildren<Label>()!.Offset = new(0, -26);
        var middle = panel.Add(new Column { Gap = 2, Offset = new(0, 34) });
        var waiting = middle.AddLabel(TextStyle.Row);
        var counter = middle.AddLabel(TextStyle.Huge with { Size = 76, RimWidth = 6 });
        var people = middle.AddLabel(TextStyle.Text with { RimWidth = 2 }, ScriptTerms.match_making_people);
        var countdown = middle.AddLabel(TextStyle.Row with { Color = Palette.Honey }, ScriptTerms.match_making_timer);
        var below = panel.Add(new Column { Gap = 26, Anchor = At.Bottom, Offset = new(0, 30) });
        var tip = (int)(screen.World.Random.Fraction() * TipCount) + 1;
        below.AddLabel(TextStyle.Text with { RimWidth = 2 }, string.Create(CultureInfo.InvariantCulture, $"match_making_tip_{tip}"));
        AddKeys(below);
        var leave = panel.AddIconButton(Icons.ArrowBack);
        leave.Anchor = At.TopLeft;
        leave.Offset = new(28, -26);
        return panel.Object.Add(new MatchMakingView
        {
            CanvasGroup = panel.Object.Add(new WidgetGroup()),
            MatchCountDownText = countdown,
            PlayerCounterText = counter,
            PeopleText = people,
            WaitingText = waiting,
            LeaveButton = leave,
        });
    }

    /// <summary>Adds the keys that new players have to know, as there is time to read them here.</summary>
    private static void AddKeys(Widget into)
    {
        var keys = new ControlNames(into.World);
        var row = into.Add(new Row { Gap = 26, Padding = new(24, 12), Skin = Plate.Glass });
        AddKey(ScriptTerms.ui_controls_run, keys[InputAction.Move_Y], keys[InputAction.Move_X, -1], keys[InputAction.Move_Y, -1], keys[InputAction.Move_X]);
        AddKey(ScriptTerms.ui_controls_fire, keys[InputAction.Shoot]);
        AddKey(ScriptTerms.reload, keys[InputAction.Reload]);
        AddKey(ScriptTerms.ability_grenade, keys[InputAction.Gadget_Ability]);

        void AddKey(string term, params IEnumerable<string> caps)
        {
            var part = row.Add(new Row { Gap = 5 });
            foreach (var cap in caps.Distinct())
                part.AddKey(cap);

            part.AddLabel(TextStyle.Text with { Size = 16 }, term);
        }
    }

    private static MatchFoundView AddMatchFound(Widget screen, Widget search)
    {
        var found = screen.AddLayer("match found");
        found.Add(new Ribbon { Term = ScriptTerms.match_found_label });
        return screen.Object.Add(new MatchFoundView { Parent = found, Search = search });
    }

    private static PopUpRoute AddFailPopup(Widget screen)
    {
        var place = screen.AddLayer("failure");
        place.Object.Add(new MatchMakingFailPopupModelProvider());
        var box = Box.Open(place, Awning.Errors);
        GenericPopup.AddLine(box, TextStyle.BoxTitle, ScriptTerms.ui_popup_failed_matchmaking_title);
        var text = GenericPopup.AddLine(box, TextStyle.Text with { Size = 20 });
        var back = box.Content.AddButton(Paint.Honey, ScriptTerms.ui_popup_failed_matchmaking_confirm, size: ButtonSize.Large);
        var view = box.Object.Add(new MatchMakingFailView
        {
            CanvasGroup = box.Object.Add(new WidgetGroup()), DefaultControl = back, ReturnToLobby = back, ErrorText = text,
        });
        return box.AddRoute(place, view);
    }
}
