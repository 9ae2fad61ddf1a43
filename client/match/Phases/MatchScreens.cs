using Borvane.Client.Heroes;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Match.Phases;

/// <summary>Builds the screens of a match: intro, countdown, defeat, spectating, results.</summary>
public static class MatchScreens
{
    private const float IntroSeconds = 1;
    private const float QuitWidth = 210;

    private static readonly Timeline FadeIn = new Timeline(0.25f).Move<Widget>("", 0, 0.25f, (panel, part) => panel.Opacity = part);
    private static readonly Timeline FadeOut = new Timeline(0.15f).Move<Widget>("", 0, 0.15f, (panel, part) => panel.Opacity = 1 - part);

    private static readonly Timeline Beat = new Timeline(0.35f)
        .Move<Widget>("", 0, 0.1f, (countdown, part) => countdown.Opacity = part)
        .Move<Widget>("", 0, 0.35f, (countdown, part) => countdown.Scale = float.Lerp(1.5f, 1, part), Ease.Overshoot);

    public static void AddTo(Scene scene)
    {
        var place = scene.Place("screens");
        place.Add(new NavigatorViewModelProvider());
        var screen = place.AddChild("played").Add(new ScreenRoot());
        AddCounter(screen);
        AddIntro(screen);
        AddCountdown(screen);
        AddEnd(scene, screen);

        // Without a selection, because its keys switch between the spectated players.
        AddSpectating(place.AddChild("watched").Add(new ScreenRoot { HasSelection = false }));
    }

    /// <summary>Adds a panel that fills the window. Its view model's provider belongs on the object around it.</summary>
    private static Stack AddPanel(Widget screen, string name) =>
        screen.AddLayer(name).AddLayer("panel");

    private static PanelRoute AddRoute(Widget panel, ReactiveView view) => panel.Object.Parent!.Add(new PanelRoute
    {
        View = view,
        Transition = panel.Object.Add(new Transition { TimelineDirector = panel.Object.Add(new Director()), BuildIn = FadeIn, BuildOut = FadeOut }),
    });

    private static void AddCounter(Widget screen)
    {
        var counter = screen.Add(new Row { Gap = 8, Padding = new(16, 10), Skin = Plate.Glass, Anchor = At.TopRight, Offset = new(-24, -20) }, "counter");
        counter.AddIcon(Icons.Person, 24);
        var text = counter.AddLabel(TextStyle.Row);
        screen.Object.Add(new MatchInProgressView { Counter = counter, PlayerCounterText = text });
    }

    private static void AddIntro(Widget screen)
    {
        var panel = AddPanel(screen, "intro");
        panel.Add(new Ribbon { Term = ScriptTerms.ui_match_intro });
        panel.Object.Parent!.Add(new MatchIntroViewModelProvider
        {
            Route = AddRoute(panel, panel.Object.Add(new EmptyReactiveView())),
            MatchIntroDuration = IntroSeconds,
        });
    }

    private static void AddCountdown(Widget screen)
    {
        var panel = AddPanel(screen, "countdown");
        var label = panel.AddLabel(TextStyle.Huge with { Size = 200, RimWidth = 13 });
        label.Anchor = At.Top;
        label.Offset = new(0, -50);
        var view = panel.Object.Add(new MatchStartView { Countdown = label, Director = label.Object.Add(new Director()), Beat = Beat });
        panel.Object.Parent!.Add(new MatchStartViewModelProvider { Route = AddRoute(panel, view) });
    }

    private static void AddSpectating(Widget screen)
    {
        var panel = AddPanel(screen, "spectate");
        var quit = panel.AddButton(Paint.Tile, ScriptTerms.btn_quit_spectate);
        quit.Anchor = At.BottomRight;
        quit.Offset = new(-32, 32);
        quit.Width = Length.Content with { AtMost = QuitWidth };
        var inside = panel.AddLayer("inside");
        var navigator = inside.Object.Add(new NavigatorViewModelProvider());
        panel.Object.Parent!.Add(new MatchSpectateViewModelProvider
        {
            Route = AddRoute(panel, panel.Object.Add(new MatchSpectateView { CanvasGroup = panel.Object.Add(new WidgetGroup()), QuitButton = quit })),
            SubPanelNavigator = navigator,
            StartSpectateRoute = AddDefeat(inside),
            SpectatingRoute = AddWatching(inside),
        });
    }

    private static PanelRoute AddDefeat(Widget inside)
    {
        var panel = AddPanel(inside, "defeat");
        panel.Object.Parent!.Add(new MatchSpectateStartViewModelProvider());
        panel.Add(new Shade());
        var fallen = panel.Add(new Picture { Width = Length.Share(0.4f), Height = Length.Share(0.86f), Anchor = At.BottomLeft, Offset = new(10, 20) });
        var title = panel.AddLabel(TextStyle.Huge with { Size = 84, RimWidth = 7 }, ScriptTerms.spectate_died_title);
        title.Anchor = At.TopRight;
        title.Offset = new(-60, -60);
        title.Turn = 2;
        title.Width = Length.Content with { AtMost = 820 };
        var poster = panel.Add(new Column
        {
            Width = 320, Gap = 8, Padding = new(22, 22, 26, 20), Skin = Plate.Paper, Anchor = At.Right, Offset = new(-110, -40), Turn = -2,
        });
        poster.AddLabel(TextStyle.Row.OnPaper, ScriptTerms.spectate_killed_by);
        var hero = poster.AddHeroView(new(204, 220));
        hero.SetButtonEnabled(false);
        var name = poster.AddLabel(TextStyle.Title.OnPaper);
        name.Width = Length.Fill;
        name.Align = TextAlign.Center;
        var countdown = panel.AddLabel(TextStyle.Row, ScriptTerms.spectate_count_down);
        countdown.Anchor = At.BottomRight;
        countdown.Offset = new(-150, 30);
        countdown.Padding = new(20, 10);
        countdown.Skin = Plate.Glass;
        return AddRoute(panel, panel.Object.Add(new MatchSpectateStartView
        {
            CountdownText = countdown,
            PlayerIdText = name,
            HeroRosterProfileView = hero,
            OwnPicture = fallen,
        }));
    }

    private static PanelRoute AddWatching(Widget inside)
    {
        var panel = AddPanel(inside, "watching");
        panel.Object.Parent!.Add(new MatchSpectatingViewModelProvider());
        var sign = panel.Add(new Row { Gap = 8, Padding = new(16, 10), Skin = Plate.Glass, Anchor = At.TopLeft, Offset = new(24, -20) });
        sign.AddIcon(Icons.Visibility, 24);
        sign.AddLabel(TextStyle.Row, ScriptTerms.spectator_mode_title);

        // Leaves room for the quit button beside it in a narrow window.
        var bottom = panel.Add(new Stack { Width = Length.Fill, Padding = new(QuitWidth + 46, 0), Anchor = At.Bottom, Offset = new(0, 32) });
        var row = bottom.Add(new Row { Gap = 14, Width = Length.Fill with { AtMost = 436 } });
        var previous = row.AddIconButton(Icons.ChevronLeft);
        var name = row.Add(new Stack { Width = Length.Fill, Height = 60, Skin = Plate.Glass }).AddLabel(TextStyle.Caption);
        var next = row.AddIconButton(Icons.ChevronRight);
        return AddRoute(panel, panel.Object.Add(new MatchSpectatingView
        {
            CanvasGroup = panel.Object.Add(new WidgetGroup()), DefaultControl = next, NextButton = next, PreviousButton = previous, TargetNameText = name,
        }));
    }

    private static void AddEnd(Scene scene, Widget screen)
    {
        var victory = AddVictory(scene, screen);
        victory.Object.Add(new PostMatchStatusViewModelProvider { VictoryRoute = victory, ResultsRoute = AddResults(scene, screen) });
    }

    private static PanelRoute AddVictory(Scene scene, Widget screen)
    {
        var eye = scene.Place("victory");
        eye.IsActive = false;
        var camera = eye.Add(new VirtualCamera { Priority = 5, Pitch = 6, Distance = 5.2f, FieldOfView = 36 });
        var victory = AddPanel(screen, "victory");
        var content = victory.AddLayer("winner");
        content.Add(new Confetti());
        var title = content.Add(new Ribbon { Term = ScriptTerms.ui_post_match_victory_status, Offset = new(0, -190) });
        var name = content.AddLabel(TextStyle.Head);
        name.Anchor = At.Bottom;
        name.Offset = new(0, 26);
        name.Padding = new(26, 10);
        name.Skin = Plate.Glass;
        return AddRoute(victory, victory.Object.Add(new PostMatchStatusView { PostMatchCamera = camera, Content = content, Title = title, PlayerName = name }));
    }

    private static PanelRoute AddResults(Scene scene, Widget screen)
    {
        var results = AddPanel(screen, "results");
        results.Object.Parent!.Add(new PostMatchResultsViewModelProvider());
        results.Add(new Shade { SharpTo = 5, Opacity = 0.4f });
        var cheer = results.Add(new Confetti());
        var column = results.Add(new Column { Gap = 0, Anchor = At.Right, Offset = new(-150, 60) });
        column.AddLabel(TextStyle.Title, ScriptTerms.ui_post_match_finished);
        var place = column.Add(new Row { Gap = 4 });
        var position = place.AddLabel(TextStyle.Huge with { Size = 240, RimWidth = 16 });
        var ordinal = place.AddLabel(TextStyle.Huge with { Size = 90, RimWidth = 8 });
        ordinal.Anchor = At.Top;
        var buttons = results.Add(new Row { Gap = 24, Anchor = At.BottomRight, Offset = new(-40, 34) });
        var back = buttons.AddButton(Paint.Slate, ScriptTerms.btn_return_to_lobby, size: ButtonSize.Large);
        var again = buttons.AddButton(Paint.Honey, ScriptTerms.btn_replay, size: ButtonSize.Large);
        var view = results.Object.Add(new PostMatchResultsView
        {
            CanvasGroup = results.Object.Add(new WidgetGroup()),
            DefaultControl = again,
            MatchPosition = position,
            MatchPositionSuperscript = ordinal,
            ReturnToLobbyButton = back,
            ReplayButton = again,
            Cheer = cheer,
            Hero = FinalBow.AddTo(scene),
        });
        return AddRoute(results, view);
    }
}
