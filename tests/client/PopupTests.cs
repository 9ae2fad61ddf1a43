using System.Reactive.Linq;
using Borvane.Client.Ui;
using Borvane.Engine;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>A lobby of one panel, and the popups over it.</summary>
public sealed class PopupTests : IDisposable
{
    private const GenericPopupActions Error = GenericPopupActions.Close | GenericPopupActions.Ok;

    private readonly List<string> events = [];
    private readonly World world = new(new WorldOptions { Scenes = [new("Popups", PopupLayer.AddTo), new("Lobby", BuildLobby)] });
    private readonly ErrorPopupManager errors;

    public PopupTests()
    {
        world.Run(() => world.Scenes.Load("Popups"));
        world.Step(0.1);
        world.Run(() => world.Scenes.Load("Lobby"));
        Steps(5);
        errors = world.Run(ServiceLocator.Resolve<ErrorPopupManager>);
    }

    private GenericPopupView Popup => world.Scenes.FindComponent<GenericPopupView>()!;

    private ReactiveView Panel => world.Scenes.FindComponent<EmptyReactiveView>()!;

    private Navigator Lobby => Navigator.Of(Panel.Object);

    public void Dispose() => world.Dispose();

    [Fact]
    public void Three_errors_and_a_question_at_once_are_answered_one_by_one()
    {
        Report("one");
        Report("two");
        Ask("spend?");
        Report("three");

        Assert.Equal(["one", "two", "spend?", "three"], new[] { true, false, true, false }.Select(AnswerNext));
        Assert.Equal(["one: True", "two: False", "spend?: True", "three: False"], events);
        Assert.False(errors.PopupViewModel.IsActivated.Value);
        Assert.True(Panel.IsInteractable);
    }

    [Fact]
    public void Closing_an_error_with_keys_restores_the_selection()
    {
        var player = new TestKeys(world);
        var play = world.Scenes.FindComponent<Button>()!;
        world.Run(() => world.Selection.Select(play.Object));
        Report("offline");
        Steps(10);
        Assert.Same(Popup.OkButton.Object, world.Selection.Selected);

        player.Steer(-Vector2.UnitY);
        player.Click(play.Area.Middle);
        Assert.Same(Popup.OkButton.Object, world.Selection.Selected);

        player.Submit();
        Steps(10);
        Assert.Same(play.Object, world.Selection.Selected);

        Report("busy");
        Steps(10);
        player.Cancel();
        Steps(10);
        Assert.Same(play.Object, world.Selection.Selected);
        Assert.Equal(["offline: True", "busy: False"], events);
    }

    [Fact]
    public void Equal_errors_that_wait_at_the_same_time_are_shown_once()
    {
        Report("offline");
        Report("busy");
        Report("offline");
        AnswerNext(isOk: true);

        Assert.Equal(["offline: False", "offline: True"], events);
        Report("offline");
        Assert.Equal(["busy", "offline"], [AnswerNext(isOk: true), AnswerNext(isOk: true)]);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public void An_error_whose_screen_has_closed_does_not_block_the_next(int framesShown)
    {
        var gone = Report("gone");
        Report("next");
        Steps(framesShown);
        world.Run(gone.Dispose);

        Assert.Equal("next", AnswerNext(isOk: true));
        Assert.Equal(["next: True"], events);
        Assert.False(errors.PopupViewModel.IsActivated.Value);
    }

    [Fact]
    public void An_error_reported_twice_is_still_shown_after_the_first_report_is_cancelled()
    {
        var first = Report("offline");
        Report("offline");
        world.Run(first.Dispose);

        Assert.Equal("offline", AnswerNext(isOk: true));
        Assert.Equal(["offline: True"], events);
    }

    [Fact]
    public void A_question_that_can_not_be_shown_fails_and_closes()
    {
        var unknown = (GenericPopupOkButtonType)7;
        Record("odd", errors.EnqueueError(new() { OkButtonType = unknown, PopupActions = Error }));
        Report("next");

        Assert.Equal("next", AnswerNext(isOk: true));
        Assert.StartsWith("odd: The given key '7'", events[0], StringComparison.Ordinal);
    }

    [Fact]
    public void A_question_closed_by_a_navigation_is_answered_with_no()
    {
        Ask("spend?");
        Steps(10);
        world.Run(() => Lobby.NavigateAndReset());
        Steps(10);

        Assert.Equal(["spend?: False"], events);
        Report("next");
        Assert.Equal("next", AnswerNext(isOk: true));
    }

    [Fact]
    public void A_question_closes_with_the_scene_that_asked_it()
    {
        Ask("spend?");
        Steps(10);
        world.Run(() => world.Scenes.Unload("Lobby"));
        Report("next");

        Assert.Equal("next", AnswerNext(isOk: true));
    }

    [Fact]
    public void A_question_cancelled_below_another_screen_does_not_block_the_next()
    {
        var asking = Record("gone", Question("gone"));
        Steps(10);
        var above = world.Run(() =>
        {
            var place = Lobby.CurrentRoute.Value is Route route ? route.Object : throw new InvalidOperationException();
            return place.Add(new PopUpRoute { View = place.AddChild("above").Add(new EmptyReactiveView()) });
        });
        world.Run(() => Lobby.NavigateTo(above));
        Steps(10);
        world.Run(asking.Dispose);
        world.Run(() => Lobby.NavigateBack());
        Steps(10);
        Assert.True(Panel.IsInteractable);

        Ask("spend?");
        Assert.Equal("spend?", AnswerNext(isOk: true));
        Assert.Equal(["spend?: True"], events);
    }

    [Fact]
    public void A_question_cancelled_during_a_reset_is_never_shown()
    {
        world.Run(() =>
        {
            Lobby.NavigateAndReset(Lobby.CurrentRoute.Value);
            Question("gone").Subscribe().Dispose();
        });
        Steps(10);

        Assert.Equal((1, true), (Lobby.NavigationStackCount, Panel.IsInteractable));
    }

    [Fact]
    public void A_question_asked_in_response_to_an_answer_is_shown_next()
    {
        world.Run(() => Question("sure?").Take(1).SelectMany(_ => Question("really?")).Subscribe(answer => events.Add($"{answer}")));

        Assert.Equal(["sure?", "really?"], [AnswerNext(isOk: true), AnswerNext(isOk: false)]);
        Assert.Equal(["False"], events);
        Assert.True(Panel.IsInteractable);
    }

    [Fact]
    public void A_popup_shows_the_given_texts_and_buttons()
    {
        Record("trade", errors.PopupViewModel.ShowPopUp(
            new()
            {
                Header = "about_tradable_title",
                Desc = "about_tradable_description",
                IsLocalized = true,
                OkButtonText = "btn_open",
                OkButtonType = GenericPopupOkButtonType.ImportExport,
                PopupActions = GenericPopupActions.Ok | GenericPopupActions.Cancel,
            },
            Lobby));
        Steps(10);

        Assert.Equal(("about_tradable_title", "about_tradable_description"), (Popup.HeaderText!.Term, Popup.DescText!.Term));
        Assert.Equal(("btn_open", "btn_return_to_lobby"), (Popup.OkButton.Text!.Term, Popup.CancelButton!.Text!.Term));
        Assert.Equal(
            [false, true, true, false, false],
            new[] { Popup.OkButtonUis[GenericPopupOkButtonType.Default], Popup.OkButton, Popup.CancelButton, Popup.CloseButton! }
                .Select(button => button.Object.IsActive).Append(Popup.TitleText!.Object.IsActive));
        Assert.Same(Popup.OkButton.Object, world.Selection.Selected);
        Assert.False(Panel.IsInteractable);
    }

    private static void BuildLobby(Scene scene)
    {
        var lobby = scene.Place("lobby");
        var screen = lobby.Add(new ScreenRoot());
        var home = screen.Add(new Stack { Width = Length.Fill, Height = Length.Fill }, "home");
        home.Add(new Button { Width = 200, Height = 60, Anchor = At.Bottom });
        var view = home.Object.Add(new EmptyReactiveView());
        lobby.Add(new NavigatorViewModelProvider { InitialRoute = lobby.Add(new PanelRoute { View = view }) });
    }

    private IDisposable Report(string text) => Record(text, errors.EnqueueError(new() { Desc = text, PopupActions = Error }));

    private void Ask(string text) => Record(text, Question(text));

    private IObservable<bool> Question(string text) =>
        errors.PopupViewModel.ShowPopUp(new() { Desc = text, PopupActions = GenericPopupActions.Ok | GenericPopupActions.Cancel }, Lobby);

    private IDisposable Record(string text, IObservable<bool> answers) =>
        world.Run(() => answers.Subscribe(answer => events.Add($"{text}: {answer}"), error => events.Add($"{text}: {error.Message}")));

    private string AnswerNext(bool isOk)
    {
        Steps(10);
        var text = Popup.DescText!.Text;
        var button = isOk ? Popup.OkButton : Popup.CancelButton!.Object.IsActive ? Popup.CancelButton : Popup.CloseButton!;
        world.Run(button.Button.Use);
        Steps(10);
        return text;
    }

    private void Steps(int count)
    {
        for (var i = 0; i < count; i++)
            world.Step(0.1);
    }
}
