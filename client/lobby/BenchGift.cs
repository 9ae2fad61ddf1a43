using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Lobby;

/// <summary>Shows the daily gift on the bench beside the hero, at the place of its object.</summary>
public sealed class BenchGift : Component
{
    /// <summary>Metres.</summary>
    private const float Size = 0.62f;

    public required Button DailyRewardButton { get; init; }

    public required TimerUi DailyRewardButtonTimerUi { get; init; }

    public static BenchGift AddTo(SceneObject place, Widget screen)
    {
        var button = screen.Add(new Button { Anchor = At.BottomLeft, Pivot = At.Bottom, Skin = CellSkin.Bare }, "gift");
        button.Add(new Picture { Shown = ItemPictures.Find(screen.World.Assets.Get<ItemData>("daily_gift")), Width = Length.Fill, Height = Length.Fill });
        var sign = button.Add(new Stack { Anchor = At.Top, Pivot = At.Bottom, Offset = new(0, 2), Padding = new(14, 5), Skin = Plate.Glass }, "sign");
        var time = sign.AddLabel(TextStyle.Row with { Size = 19 });
        return place.Add(new BenchGift { DailyRewardButton = button, DailyRewardButtonTimerUi = time.Object.Add(new TimerUi { TimerText = time }) });
    }

    public void Bind(LobbyViewModel lobby, CompositeDisposable group)
    {
        lobby.OpenDailyRewardCommand.BindTo(DailyRewardButton).AddTo(group);
        lobby.RewardedVideoEnabled.Listen(this, group, hasVideos => DailyRewardButton.Object.IsActive = hasVideos);
        var timer = new CompositeDisposable().AddTo(group);
        lobby.DailyRewardNextRefreshEpoch.CombineLatest(lobby.HasRemainingAdAllowance, static (end, hasGift) => (end, hasGift)).Listen(this, group, latest =>
        {
            timer.Clear();
            DailyRewardButtonTimerUi.Initialize(latest.end, timer, latest.hasGift ? ScriptLocalization.btn_rewarded_ads_daily_free_item : null);
        });
    }

    /// <summary>Keeps the gift on the bench, whatever the size of the window.</summary>
    protected override void LateUpdate()
    {
        if (World.View.MainCamera is not { } camera)
            return;

        var screen = World.View.Screen.Size;
        var place = camera.WorldToViewport(Object.Position);
        var size = Size / (camera.Spread.Y * 2 * place.Z) * screen.Y;
        DailyRewardButton.Offset = new(place.X * screen.X, place.Y * screen.Y);
        (DailyRewardButton.Width, DailyRewardButton.Height) = (size, size);
    }
}
