namespace Borvane.Client.Ui;

/// <summary>A red dot on something that the player has not looked at yet, with or without a number.</summary>
public sealed class RedDotNotificationView : Component
{
    private bool haveNotifications;

    public required Widget NotificationIcon { get; init; }

    public Label? NotificationCountText { get; init; }

    public void SetHaveNotifications(bool haveNotifications)
    {
        this.haveNotifications = haveNotifications;
        Show();
    }

    public void SetNotificationCount(int count)
    {
        NotificationCountText?.Text = $"{count}";
        SetHaveNotifications(count > 0);
    }

    protected override void Created() => Show();

    private void Show() => NotificationIcon.Object.IsActive = haveNotifications;
}
