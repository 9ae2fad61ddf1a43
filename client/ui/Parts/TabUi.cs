using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>A tab with a red dot while something new lies behind it. It is off again when its screen comes back.</summary>
public sealed class TabUi : Component
{
    private readonly CompositeDisposable redDotNotificationDisposables = [];

    public required Toggle Toggle { get; init; }

    public required RedDotNotificationView RedDotNotificationView { get; init; }

    /// <summary>At once, then whenever it changes.</summary>
    public IReadOnlyReactiveProperty<bool> IsOn => Toggle.Values;

    /// <summary>Whether it can be used. One behind which there is nothing is hidden by its object.</summary>
    public bool Interactable
    {
        get => Toggle.IsInteractable;
        set => Toggle.IsInteractable = value;
    }

    /// <summary>Shows the dot of what lies behind the tab, in place of an earlier one.</summary>
    public void InitializeRedDotNotificationView(IRedDotNotificationViewModel group)
    {
        redDotNotificationDisposables.Clear();
        group.Viewed.Listen(this, redDotNotificationDisposables, viewed => RedDotNotificationView.SetHaveNotifications(!viewed));
    }

    protected override void Disabled() => Toggle.IsOn = false;

    protected override void Destroyed() => redDotNotificationDisposables.Dispose();
}

/// <summary>Adds tabs and dots that know what is new.</summary>
public static class RedDotParts
{
    public static TabUi AddTabUi(this Widget into, ScreenPicture picture, string term, ToggleGroup? group = null)
    {
        var tab = into.AddTab(picture, term, group: group);
        return tab.Object.Add(new TabUi { Toggle = tab, RedDotNotificationView = tab.AddRedDot() });
    }

    /// <summary>A dot at the upper right corner, hidden until there is something new.</summary>
    /// <param name="showCount">Whether it says how much that is.</param>
    public static RedDotNotificationView AddRedDot(this Widget into, bool showCount = false)
    {
        var place = into.Object.AddChild("red dot");
        var dot = place.AddChild("dot").Add(new Dot());
        return place.Add(new RedDotNotificationView { NotificationIcon = dot, NotificationCountText = showCount ? dot.AddCount() : null });
    }
}
