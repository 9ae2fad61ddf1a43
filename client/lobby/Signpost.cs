using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Lobby;

/// <summary>A board of the signpost, which opens a screen.</summary>
/// <param name="Sign">One of the pictures of <see cref="ItemPictures.Sign"/>.</param>
/// <param name="Open">The command that opens the screen.</param>
/// <param name="News">Puts a red dot on the board while there is something new.</param>
public sealed record SignpostBoard(string Sign, string Term, Func<LobbyViewModel, ReactiveCommand> Open, Func<IRedDotNotificationViewModel>? News = null);

/// <summary>
/// The signpost beside the hero, with a board for each screen. The boards are models. A button over each of them makes them work
/// with pointer, keys and gamepad.
/// </summary>
public sealed class Signpost : Component
{
    private static readonly Vector2 BoardSize = new(1.28f, 0.26f);

    private readonly List<(Button Button, Label Name, Picture Sign, ModelView Model, RedDotNotificationView News)> boards = [];

    public required IReadOnlyList<SignpostBoard> Boards { get; init; }

    /// <summary>The screens that the boards open, in the order of the boards.</summary>
    public IReadOnlyList<Route> Destinations { get; set; } = [];

    /// <summary>The parent of the buttons.</summary>
    public required Widget Screen { get; init; }

    /// <summary>Connects the boards to their screens until the group is disposed.</summary>
    public void Bind(LobbyViewModel lobby, CompositeDisposable group)
    {
        for (var i = 0; i < boards.Count; i++)
        {
            var news = boards[i].News;
            Boards[i].Open(lobby).BindTo(boards[i].Button).AddTo(group);
            Boards[i].News?.Invoke().Viewed.Listen(this, group, isViewed => news.SetHaveNotifications(!isViewed));
        }
    }

    protected override void Created()
    {
        if (Boards.Count == 0)
            return;

        Object.Add(new ModelView { Model = SignpostModels.Post(Boards.Count), IsOutlined = true });
        for (var i = 0; i < Boards.Count; i++)
        {
            var place = Object.AddChild(Boards[i].Sign);
            (place.LocalPosition, place.LocalRotation) = SignpostModels.PlaceOf(i, Boards.Count);
            var button = Screen.Add(
                new Button { Anchor = At.BottomLeft, Pivot = At.Middle, Skin = BoardSkin.Plain, Turn = SignpostModels.LeanOf(i) }, Boards[i].Sign);
            button.Object.Add(new ButtonClickAnalytics()).LeadTo(Destinations[i]);
            var row = button.Add(new Row { Gap = 10, Anchor = At.Left });
            var sign = row.Add(new Picture { Shown = ItemPictures.Sign(Boards[i].Sign) });
            var name = row.AddLabel(TextStyle.Head with { Color = Palette.Cream }, Boards[i].Term);
            var dot = button.AddRedDot();
            dot.NotificationIcon.Anchor = At.Right;
            boards.Add((button, name, sign, place.Add(new ModelView { Model = SignpostModels.Board(i), IsOutlined = true }), dot));
        }

        World.ViewUpdates.Listen(this, _ => PlaceButtons());
    }

    /// <summary>Keeps each button on its board, whatever the size of the window.</summary>
    private void PlaceButtons()
    {
        if (World.View.MainCamera is not { } camera)
            return;

        var screen = World.View.Screen.Size;
        for (var i = 0; i < boards.Count; i++)
        {
            var (button, name, sign, model, news) = boards[i];
            (model.Object.LocalPosition, _) = SignpostModels.PlaceOf(i, boards.Count);
            if (button.IsSelected)
                model.Object.LocalPosition -= Vector3.UnitZ * 0.06f;

            model.Overlay = button.IsSelected ? Palette.Honey.WithOpacity(0.45f)
                : button.State == InteractionState.Highlighted ? Color.White.WithOpacity(0.12f)
                : Color.Clear;
            var middle = camera.WorldToViewport(model.Object.Position);
            var size = BoardSize * Object.Scale.X / (camera.Spread.Y * 2 * middle.Z) * screen.Y;
            button.Offset = new(middle.X * screen.X, middle.Y * screen.Y);
            (button.Width, button.Height) = (size.X, size.Y);
            button.Padding = new(size.X * 0.04f, 0, 0, 0);
            (sign.Width, sign.Height) = (size.Y * 0.95f, size.Y * 0.95f);
            news.NotificationIcon.Offset = new(size.X * -0.1f, 0);
            name.Size = MathF.Round(size.Y * 0.5f);
        }
    }

    /// <summary>Draws nothing, because the board is a model in the scene.</summary>
    private sealed class BoardSkin : ControlSkin
    {
        public static readonly BoardSkin Plain = new() { Corner = 6 };

        public override void Draw(Widget widget, ScreenText screen)
        {
        }
    }
}
