using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Client.Ui.Pictures;

namespace Borvane.Client.Heroes;

/// <summary>Builds the roster.</summary>
public static class HeroRosterScreen
{
    /// <param name="heroInfoRoute">Shows a hero's details.</param>
    public static PanelRoute AddTo(Widget screen, Route heroInfoRoute)
    {
        var place = screen.AddLayer("heroes");
        place.Object.Add(new HeroRosterViewModelProvider { HeroInfoRoute = heroInfoRoute });
        var page = Page.Open(place, Awning.Heroes, ScriptTerms.ui_title_hero_roster, sign: ItemPictures.Sign("heroes"));
        var more = page.Purse.AddButton(Paint.Slate, ScriptTerms.btn_hero_roster_nexaport_link, icon: Icons.OpenInNew, size: ButtonSize.Small);
        var market = page.Purse.AddButton(Paint.Slate, ScriptTerms.btn_go_to_marqvale, icon: Icons.OpenInNew, size: ButtonSize.Small);
        more.Object.IsActive = market.Object.IsActive = OpenUrl.HasPlatform;
        var heroes = page.Body.AddLayer("grid").Object.Add(new HeroRosterGridAdapter());
        var view = page.Object.Add(new HeroRosterView
        {
            CanvasGroup = page.Object.Add(new WidgetGroup()),
            DefaultControl = page.Back,
            CloseButton = page.Back,
            Heroes = heroes,
            GetMoreButton = more,
            GoToMarqvaleCollectionButton = market,
            LoadingIndicator = page.Body.Add(new Spinner { Width = 64, Height = 64 }),
        });
        return place.Object.Add(new PanelRoute { View = view, Transition = page.AddMotion(), Blend = 1 });
    }
}
