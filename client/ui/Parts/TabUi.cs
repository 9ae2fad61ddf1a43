using Borvane.Client.Ui.Look;

namespace Borvane.Client.Ui;

/// <summary>A tab with a red dot while there is something new behind it. It is switched off when its screen is hidden.</summary>
public sealed class TabUi : Component
{
    private readonly CompositeDisposable redDotNotificationDisposables = [];

    public required Toggle Toggle { get; init; }

    public required RedDotNotificationView RedDotNotificationView { get; init; }

    /// <summary>Emits the current value at once, then each change.</summary>
    public IReadOnlyReactiveProperty<bool> IsOn => Toggle.Values;

    /// <summary>Whether the tab can be used. To hide a tab that has no content, deactivate its object.</summary>
    public bool Interactable
    {
        get => Toggle.IsInteractable;
        set => Toggle.IsInteractable = value;
    }

    /// <summary>Shows the dot for a group of items, in place of an earlier group.</summary>
    public void InitializeRedDotNotificationView(IRedDotNotificationViewModel group)
    {
        redDotNotificationDisposables.Clear();
        group.Viewed.Listen(this, redDotNotificationDisposables, viewed => RedDotNotificationView.SetHaveNotifications(!viewed));
    }

    protected override void Disabled() => Toggle.IsOn = false;

    protected override void Destroyed() => redDotNotificationDisposables.Dispose();
}

/// <summary>Adds red dots, and tabs that have one.</summary>
public static class RedDotParts
{
    public static TabUi AddTabUi(this Widget into, ScreenPicture picture, string term, ToggleGroup? group = null)
    {
        var tab = into.AddTab(picture, term, group: group);
        return tab.Object.Add(new TabUi { Toggle = tab, RedDotNotificationView = tab.AddRedDot() });
    }

    /// <summary>Adds a dot at the upper right corner, hidden until there is something new.</summary>
    /// <param name="showCount">Whether the dot shows how many new things there are.</param>
    public static RedDotNotificationView AddRedDot(this Widget into, bool showCount = false)
    {
        var place = into.Object.AddChild("red dot");
        var dot = place.AddChild("dot").Add(new Dot());
        return place.Add(new RedDotNotificationView { NotificationIcon = dot, NotificationCountText = showCount ? dot.AddCount() : null });
    }
}
