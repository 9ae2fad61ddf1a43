using Borvane.Client.Ui;
using Borvane.Game.Match;

namespace Borvane.Client.Services;

/// <summary>What a button is for, in the eyes of the statistics.</summary>
public enum ButtonAnalyticsType
{
    ButtonClick = 0,
    Navigation = 1,
    Information = 2,
    ShopPurchase = 3,
}

public enum ShopType
{
    InGameShop = 1,
}

/// <summary>Somebody clicked.</summary>
public class ButtonClickEvent : BaseVersionedAnalytics
{
    private const string Name = "button_click_event";

    public ButtonClickEvent(long eventTimestamp, string buttonName, string panelName)
        : base(Name, Name, "1", eventTimestamp)
    {
        AddOrUpdateEventData("at_panel", panelName);
        AddOrUpdateEventData("btn_name", buttonName);
        this.AddSession();
    }
}

/// <summary>A click that opens a screen.</summary>
public sealed class ButtonClickWithRouteEvent : ButtonClickEvent
{
    public ButtonClickWithRouteEvent(long eventTimestamp, string buttonName, ButtonAnalyticsType type, string panelName, string? routeName)
        : base(eventTimestamp, buttonName, panelName) =>
        AddOrUpdateEventData(type == ButtonAnalyticsType.Navigation ? "to_panel" : "opens_popup", routeName);
}

/// <summary>A click that buys.</summary>
public sealed class ButtonClickPurchaseEvent : ButtonClickEvent
{
    public ButtonClickPurchaseEvent(long eventTimestamp, string buttonName, string panelName, string itemId, ShopType shopType)
        : base(eventTimestamp, buttonName, panelName)
    {
        AddOrUpdateEventData("shop_type", (int)shopType);
        AddOrUpdateEventData("item_id", itemId);
    }
}

/// <summary>Counts the clicks of the button on its object.</summary>
public sealed class ButtonClickAnalytics : Component
{
    public ButtonAnalyticsType AnalyticsType { get; init; }

    /// <summary>None for that of its object.</summary>
    public string? ButtonName { get; init; }

    /// <summary>Where the click leads: a screen, or a box.</summary>
    public Route? DestinationRoute { get; init; }

    public ShopType ShopType { get; init; } = ShopType.InGameShop;

    /// <summary>What is sold; a button may sell something else later.</summary>
    public string ItemId { get; set; } = "";

    protected override void Started()
    {
        var panel = Object.GetInParents<Route>()?.Object.Name ?? "";
        Get<IButton>()!.Clicked.Listen(this, _ =>
        {
            if (ServiceLocator.TryResolve<ClientAnalyticsSessionModel>(out var batch))
                batch.AddSessionAnalyticsEvent(Describe((long)batch.AnalyticsEventNow, panel));
        });
    }

    private ButtonClickEvent Describe(long time, string panel)
    {
        var name = ButtonName ?? Object.Name;
        return AnalyticsType switch
        {
            ButtonAnalyticsType.Navigation or ButtonAnalyticsType.Information =>
                new ButtonClickWithRouteEvent(time, name, AnalyticsType, panel, DestinationRoute?.Object.Name),
            ButtonAnalyticsType.ShopPurchase => new ButtonClickPurchaseEvent(time, name, panel, ItemId, ShopType),
            _ => new ButtonClickEvent(time, name, panel),
        };
    }
}

internal static class SessionEvents
{
    /// <summary>Says whose event it is, if anybody is there.</summary>
    public static void AddSession(this BaseVersionedAnalytics analyticsEvent)
    {
        if (!ServiceLocator.TryResolve<SessionModel>(out var session))
            return;

        analyticsEvent.AddOrUpdateEventData("player_id", session.SaveGameId.Value);
        analyticsEvent.AddOrUpdateEventData("wallet_id", session.ConnectedAccount.Value);
        analyticsEvent.AddOrUpdateEventData("session_id", session.SessionId.Value);
    }
}
