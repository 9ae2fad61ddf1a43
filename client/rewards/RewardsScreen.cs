using Borvane.Client.Av;
using Borvane.Client.Crafting;
using Borvane.Client.Inventory;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;

namespace Borvane.Client.Rewards;

/// <summary>Builds the panel that shows rewards.</summary>
public static class RewardsScreen
{
    private const float Margin = 32;
    private const float PictureSize = 280;

    /// <summary>The height of the light above the window's middle.</summary>
    private const float LightHeight = 144;

    private static readonly Timeline In = new Timeline(0.22f).Move<Widget>("", 0, 0.22f, (panel, part) => panel.Opacity = part);

    private static readonly Timeline Out = new Timeline(0.15f).Move<Widget>("", 0, 0.15f, (panel, part) => panel.Opacity = 1 - part);

    private static readonly Timeline SummaryIn = new Timeline(0.3f)
        .Move<Widget>("rays", 0, 0.2f, (rays, part) => rays.Opacity = part * 0.35f)
        .Move<Widget>("title", 0, 0.25f, (title, part) => title.Shift = new(-title.Area.Size.X * (1 - part), 0))
        .Move<Widget>("items", 0, 0.2f, (items, part) => items.Opacity = part)
        .Move<Widget>("items", 0, 0.3f, (items, part) => items.Scale = float.Lerp(0.85f, 1, part), Ease.Overshoot)
        .Cue(0, static _ => Cue.Transition.Play());

    public static PanelRoute AddTo(Widget screen)
    {
        var place = screen.AddLayer("rewards");
        var panel = place.AddLayer("panel");
        panel.Add(new Night { Width = Length.Fill, Height = Length.Fill });
        var inside = panel.AddLayer("inside");
        var navigator = inside.Object.Add(new NavigatorViewModelProvider());
        var (reveal, success, failure) = AddReveal(inside);
        var summary = AddSummary(inside);
        var route = place.Object.Add(new PanelRoute
        {
            View = panel.Object.Add(new RewardsView { CanvasGroup = panel.Object.Add(new WidgetGroup()), SuccessText = success, FailureText = failure }),
            Transition = AddMotion(panel, In, Out),
            Blend = 1,
        });
        place.Object.Add(new RewardsViewModelProvider
        {
            Route = route,
            SubPanelsNavigator = navigator,
            RewardsRevealRoute = reveal,
            RewardsSummaryRoute = summary,
        });
        return route;
    }

    private static Transition AddMotion(Widget moved, Timeline buildIn, Timeline buildOut) =>
        moved.Object.Add(new Transition { TimelineDirector = moved.Object.Add(new Director()), BuildIn = buildIn, BuildOut = buildOut });

    private static (PanelRoute Route, Ribbon Success, Ribbon Failure) AddReveal(Widget into)
    {
        var place = into.AddLayer("reveal");
        place.Object.Add(new RewardsRevealViewModelProvider());
        var stage = place.AddLayer("stage");
        stage.CatchesPointer = true;
        var item = AddItem(stage);
        var crate = AddCrate(stage);
        var crafting = AddCrafting(stage);
        var count = stage.Add(new Stack { Anchor = At.TopLeft, Offset = new(Margin, -28), Padding = new(20, 8), Skin = Plate.Glass }, "count");
        var countText = count.AddLabel(TextStyle.Caption);
        var skip = stage.AddButton(Paint.Slate, ScriptTerms.btn_skip, size: ButtonSize.Large);
        skip.Width = 150;
        skip.Anchor = At.BottomLeft;
        skip.Offset = new(Margin, 34);
        var next = stage.AddButton(Paint.Honey, ScriptTerms.btn_next, size: ButtonSize.Large);
        next.Width = 250;
        next.Anchor = At.BottomRight;
        next.Offset = new(-Margin, 34);
        var view = stage.Object.Add(new RewardsRevealView
        {
            CanvasGroup = stage.Object.Add(new WidgetGroup()),
            SupplyCrateOpeningSequence = crate,
            ItemCraftingSequence = crafting,
            HeroRevealSequence = AddHero(stage),
            RewardsRevealItem = item,
            ItemRevealedOverTotalCount = countText,
            CountPlate = count,
            NextButton = next,
            NextButtonText = next.Object.GetInChildren<Label>()!,
            SkipButton = skip,
            Stage = stage,
            HurryButton = stage.Add(new Button(), "hurry"),
            AutoRecoverSelection = true,
        });
        var route = place.Object.Add(new PanelRoute { View = view, Transition = AddMotion(stage, In, Out) });
        return (route, item.CraftingStatusDirector.Object.Find("success")!.Get<Ribbon>()!, item.CraftingStatusDirector.Object.Find("failure")!.Get<Ribbon>()!);
    }

    private static RewardsRevealItem AddItem(Widget stage)
    {
        var item = stage.AddLayer("item");
        var light = item.Add(new Rays { Size = 1250, Offset = new(0, LightHeight) }, "light");
        var picture = item.Add(new Stack { Width = PictureSize, Height = PictureSize, Offset = new(0, LightHeight) }, "picture");
        var icon = picture.Add(new Picture { Width = Length.Fill, Height = Length.Fill });
        var emblem = picture.Add(new Emblem());
        var quantity = picture.AddLabel(TextStyle.Huge with { Size = 64 });
        quantity.Anchor = At.BottomRight;
        quantity.Pivot = At.BottomLeft;
        quantity.Offset = new(-30, 14);

        var words = item.Add(new Column { Gap = 4, Width = Length.Fill, Anchor = At.Middle, Pivot = At.Top, Padding = new(Margin, 0) }, "words");
        var name = AddCentered(words, TextStyle.Huge with { Size = 56 });
        var rarity = AddCentered(words, TextStyle.Head);
        var upgrade = words.AddUpgradeInfo();
        var title = AddCentered(words, TextStyle.Caption);
        var body = AddCentered(words, TextStyle.Text with { Size = 19, RimWidth = 2 });

        var status = item.Add(new Stack { Width = Length.Fill, Height = 130, Offset = new(0, -200) }, "status");
        status.Add(new Ribbon { Term = "", Thickness = 88, LetterSize = 56, Slope = 1.4f }, "success");
        status.Add(new Ribbon { Term = "", Thickness = 88, LetterSize = 56, Slope = 1.4f, Paint = Paint.Tile }, "failure");
        return item.Object.Add(new RewardsRevealItem
        {
            PlayableDirector = item.Object.Add(new Director()),
            DisplayName = name,
            RarityText = rarity,
            Quantity = quantity,
            Title = title,
            Body = body,
            Icon = icon,
            Emblem = emblem,
            RarityGlow = light,
            CraftingStatusDirector = status.Object.Add(new Director()),
            UpgradeInfoView = upgrade,
        });
    }

    private static Label AddCentered(Widget into, TextStyle style)
    {
        var line = into.AddLabel(style);
        line.Width = Length.Fill;
        line.Align = TextAlign.Center;
        return line;
    }

    private static SupplyCrateOpeningSequence AddCrate(Widget stage)
    {
        const float size = 272, below = -30;
        var crate = stage.AddLayer("crate");
        crate.Add(new Rays { Size = 1100, Anchor = At.Middle }, "light");
        var closed = crate.Add(new Picture { Width = size, Height = size, Anchor = At.Bottom, Offset = new(0, below) }, "closed");
        var opened = crate.Add(new Picture { Width = size, Height = size, Anchor = At.Bottom, Offset = new(0, below) }, "opened");
        return stage.Object.Add(new SupplyCrateOpeningSequence
        {
            Director = crate.Object.Add(new Director()),
            CrateClosedImage = closed,
            CrateOpenedImage = opened,
        });
    }

    private static ItemCraftingSequence AddCrafting(Widget stage)
    {
        var crafting = stage.AddLayer("crafting");
        crafting.Add(new Rays { Color = Palette.Sky, Size = 900 }, "light");
        var blueprint = crafting.Add(new Picture { Width = PictureSize, Height = PictureSize }, "blueprint");
        var success = stage.Add(new Rays { Size = 700, Offset = new(0, LightHeight) }, "success");
        var failure = stage.Add(new Smoke { Offset = new(0, LightHeight) }, "failure");
        return stage.Object.Add(new ItemCraftingSequence
        {
            CraftingSequenceDirector = crafting.Object.Add(new Director()),
            CraftingSuccessSequenceDirector = success.Object.Add(new Director()),
            CraftingFailureSequenceDirector = failure.Object.Add(new Director()),
            Blueprint = blueprint,
        });
    }

    private static HeroRevealSequence AddHero(Widget stage)
    {
        var content = stage.AddLayer("hero");

        // Hides everything else behind the hero.
        content.Add(new Night { Width = Length.Fill, Height = Length.Fill });
        content.Add(new Rays { Glow = 700 }, "light");
        var hero = content.Add(new Picture { Width = 420, Height = 700, Anchor = At.Bottom, Offset = new(0, -40) }, "hero");
        var words = content.Add(new Column { Gap = 0, Anchor = At.Bottom, Offset = new(0, 112), Width = Length.Fill, Padding = new(Margin, 0) }, "words");
        var name = AddCentered(words, TextStyle.Huge with { Size = 72 });
        var title = content.AddLabel(TextStyle.Title with { Color = Palette.Honey }, ScriptTerms.season_pass_unlocked_hero_title);
        title.Anchor = At.Top;
        title.Offset = new(0, -30);
        var claim = content.AddButton(Paint.Honey, ScriptTerms.btn_claim_hero, size: ButtonSize.Large);
        claim.Width = 300;
        claim.Anchor = At.Bottom;
        claim.Offset = new(0, 34);
        return stage.Object.Add(new HeroRevealSequence
        {
            PlayableDirector = content.Object.Add(new Director()),
            Content = content,
            Hero = hero,
            HeroName = name,
            ClaimButton = claim,
        });
    }

    private static PanelRoute AddSummary(Widget into)
    {
        const float gap = 24, margin = 16;
        var place = into.AddLayer("summary");
        place.Object.Add(new RewardsSummaryViewModelProvider());
        var content = place.AddLayer("content");
        content.Add(new Rays { Glow = 0 }, "rays");
        var title = new Ribbon
        {
            Term = ScriptTerms.ui_rewards_summary_title, Thickness = 104, LetterSize = 60, Slope = 1.4f, Height = 130, Anchor = At.Top, Offset = new(0, -60),
        };
        content.Add(title, "title");

        // As wide as five large cells, or six small ones.
        var widest = 5 * 165 + 4 * gap + 2 * margin;
        var items = content.Add(
            new Grid { Cell = new(150), Gap = gap, Width = Length.Fill with { AtMost = widest }, Padding = new(margin, 0), Offset = new(0, -28) }, "items");
        var collect = content.AddButton(Paint.Honey, ScriptTerms.btn_collect, size: ButtonSize.Large);
        collect.Width = 300;
        collect.Anchor = At.Bottom;
        collect.Offset = new(0, 34);
        var page = content.AddLabel(TextStyle.Caption);
        page.Anchor = At.Bottom;
        page.Offset = new(200, 52);
        var view = content.Object.Add(new RewardsSummaryView
        {
            CanvasGroup = content.Object.Add(new WidgetGroup()),
            DefaultControl = collect,
            RewardItemsLayoutGroup = items.Object.Add(new InventoryItemViewLayoutGroup { LayoutElementSettings = [new(1, 8, new(165)), new(9, 12, new(130))] }),
            CollectButton = collect,
            CollectButtonText = collect.Object.GetInChildren<Label>()!,
            PageText = page,
            AutoRecoverSelection = true,
        });
        return place.Object.Add(new PanelRoute { View = view, Transition = AddMotion(content, SummaryIn, Out) });
    }

    /// <summary>Blurs and darkens everything behind the panel, less so around the light.</summary>
    private sealed class Night : Widget
    {
        protected override void Draw(ScreenText screen)
        {
            screen.Blur();
            screen.Box(Area.Middle, Area.Size, 0, Color.Hex(0x1B1638).WithOpacity(0.9f), lowColor: Color.Hex(0x141228).WithOpacity(0.94f));
            var glow = Color.Hex(0x6A3250).WithOpacity(0.6f);
            screen.Add(new(ScreenItemKind.Box, Area.Middle + new Vector2(0, LightHeight), new(700))
            {
                Corner = 350, Color = glow, LowColor = glow, Soft = 640,
            });
        }
    }
}
