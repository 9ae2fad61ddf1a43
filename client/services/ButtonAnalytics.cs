using Borvane.Client.Ui;
using Borvane.Game.Match;

namespace Borvane.Client.Services;

/// <summary>The purpose of a button, for the analytics.</summary>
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

/// <summary>A click on a button.</summary>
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

/// <summary>A click that buys something.</summary>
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
    public ButtonAnalyticsType AnalyticsType { get; set; }

    /// <summary>Null for the name of its object.</summary>
    public string? ButtonName { get; init; }

    /// <summary>The screen or popup that the click opens.</summary>
    public Route? DestinationRoute { get; private set; }

    public ShopType ShopType { get; init; } = ShopType.InGameShop;

    /// <summary>The item that is sold. A button may sell another one later.</summary>
    public string ItemId { get; set; } = "";

    /// <summary>Also reports which screen or popup the click opens.</summary>
    public void LeadTo(Route route)
    {
        DestinationRoute = route;
        AnalyticsType = route is PopUpRoute ? ButtonAnalyticsType.Information : ButtonAnalyticsType.Navigation;
    }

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
    /// <summary>Adds the player's ids to the event, if there is a session.</summary>
    public static void AddSession(this BaseVersionedAnalytics analyticsEvent)
    {
        if (!ServiceLocator.TryResolve<SessionModel>(out var session))
            return;

        analyticsEvent.AddOrUpdateEventData("player_id", session.SaveGameId.Value);
        analyticsEvent.AddOrUpdateEventData("wallet_id", session.ConnectedAccount.Value);
        analyticsEvent.AddOrUpdateEventData("session_id", session.SessionId.Value);
    }
}
