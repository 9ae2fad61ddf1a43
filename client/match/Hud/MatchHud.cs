using Borvane.Client.Flow.State;
using Borvane.Client.Ui.Look;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>Builds the HUD of a match: the player's state in the lower corners, abilities between, messages on top.</summary>
public static class MatchHud
{
    internal const float Margin = 28;
    internal const float Low = 26;

    private const int Order = -10;

    /// <summary>On screens narrower than this the parts in the corners are smaller, so that those between them fit.</summary>
    private const float Narrow = 1100;

    public static void AddTo(Scene scene)
    {
        var place = scene.Place("hud");
        var screen = place.Add(new ScreenRoot { Order = Order, HasSelection = false });
        var assets = place.Add(new UIAssetFinder());
        place.Add(new ReloadAlertViewModelProvider { AssetFinder = assets });
        place.Add(new CharacterViewManager { ParentRectArea = screen.AddLayer("characters") });
        place.Add(new TextIndicatorSpawner
        {
            DamageEvent = scene.World.Assets.Get<DamageEvent>("damage_event"),
            HealEvent = scene.World.Assets.Get<HealEvent>("heal_event"),
            ParentRectArea = screen.AddLayer("numbers"),

            // Quick enough for the fastest weapon.
            MinimalDelay = 0.09f,
        });

        // The group fades out as a whole after the match.
        var root = screen.AddLayer("root");
        root.Object.Add(new WidgetGroup());
        AddOver(root, new HelicopterVignetteView());
        AddOver(root, new HurtView { DamageEvent = root.World.Assets.Get<DamageEvent>("damage_event") });
        var (perks, vitals) = AddState(root);
        var (abilities, ownAbilities) = AddAbilities(root);
        var weapons = AddWeapons(root);
        place.Add(new HudView
        {
            Director = place.Add(new Director()),
            BuildOut = new Timeline(0.3f).Move<WidgetGroup>("root", 0, 0.3f, (group, part) => group.Opacity = 1 - part),
            Root = root.Object,
            Abilities = abilities,
            Perks = perks,
        });
        SceneObject[] shared = [abilities.Object, perks.Object];
        SceneObject[] own = [vitals.Object, weapons.Object, .. ownAbilities];
        place.Add(new SceneObjectToggleOnClientState
        {
            EnableTable = { [ClientState.InGame] = [.. shared, .. own], [ClientState.Spectating] = shared },

            // After a defeat all is hidden while the player reads who the killer is. Spectating then shows the abilities and
            // perks of another player.
            DisableTable = { [ClientState.WaitingToSpectate] = [.. shared, .. own], [ClientState.Spectating] = own },
        });
        AddNews(root);
        TouchOverlay.AddTo(root);
        AddMouseControls(root);
        place.Add(new FeedbackTooltipManager { Screen = root.AddLayer("tooltips") });
    }

    internal static bool IsNarrow(World world) => world.View.Screen.Size.X < Narrow;

    /// <summary>Adds a widget that fills its parent.</summary>
    private static T AddOver<T>(Widget into, T widget)
        where T : Widget
    {
        widget.Width = widget.Height = Length.Fill;
        return into.Add(widget);
    }

    private static (Widget Perks, Widget Vitals) AddState(Widget root)
    {
        var column = root.Add(new Column { Gap = 6, Anchor = At.BottomLeft, Offset = new(Margin, Low) }, "state");
        var perks = column.Add(new Row { Gap = 8, Anchor = At.BottomLeft }, "perks");
        perks.Object.Add(new PerkViewLayoutGroup { Container = perks });
        var vitals = column.Add(new VitalsView());

        var match = root.AddLabel(TextStyle.Note with { Size = 14, Color = Color.White.WithOpacity(0.5f) });
        match.Anchor = At.BottomLeft;
        match.Offset = new(8, 3);
        match.Object.Add(new MatchInfoUi { MatchId = match });
        GivesWay.AddTo(column);
        return (column, vitals);
    }

    private static (Row All, SceneObject[] Own) AddAbilities(Widget root)
    {
        var row = root.Add(new Row { Gap = 18, Anchor = At.Bottom, Offset = new(0, 36) }, "abilities");
        var reload = AddAbility(row, AbilityViewModel.AbilityViewType.ReloadAbility, InputAction.Reload, 60);
        AddAbility(row, AbilityViewModel.AbilityViewType.HeroAbility, InputAction.Hero_Ability, 76);
        AddAbility(row, AbilityViewModel.AbilityViewType.GadgetAbility, InputAction.Gadget_Ability, 76, Paint.Leaf);

        // The icon is hidden once the aircraft has flown. The view that shows it again for a new life has to stay active, so it
        // isn't a child of the icon.
        var aircraft = row.Add(new Stack { Anchor = At.Bottom }, "aircraft");
        var call = AddAbility(aircraft, AbilityViewModel.AbilityViewType.SupportAbility, InputAction.Support_Ability, 76);
        AddOver(aircraft, new KillStreakView { Root = call.Object });
        GivesWay.AddTo(row);
        return (row, [reload.Object, aircraft.Object]);
    }

    private static AbilityView AddAbility(Widget row, AbilityViewModel.AbilityViewType type, InputAction action, float size, Paint? paint = null)
    {
        var bars = new AbilityBarView { Width = 64, Height = 9, Anchor = At.Top, Pivot = At.Bottom, Offset = new(0, 5) };
        var ability = row.Add(new AbilityView
        {
            AbilityViewType = type, Paint = paint ?? Paint.Slate, AbilityBarView = bars, Width = size, Height = size, Anchor = At.Bottom,
        });
        ability.Add(bars);
        ability.Add(new ControlView { Action = action, Anchor = At.Bottom, Pivot = At.Middle, Offset = new(0, -4) });
        return ability;
    }

    private static Column AddWeapons(Widget root)
    {
        var column = root.Add(new Column { Gap = 22, Anchor = At.BottomRight, Offset = new(-Margin - 6, Low + 4) }, "weapons");
        AddReloadAlert(column);
        var row = column.Add(new Row { Gap = 20 }, "slots");
        row.Object.Add(new InventoryView { Container = row });
        GivesWay.AddTo(column);
        return column;
    }

    private static void AddReloadAlert(Widget into)
    {
        var place = into.Add(new Stack { Width = Length.Fill, Height = 38 }, "reload");
        var alert = place.Add(new Row { Gap = 8, Height = 38, Padding = new(14, 0), Anchor = At.Right, Skin = Plate.Alarm }, "alert");
        alert.AddLabel(TextStyle.Small, "reload");
        alert.Add(new ControlView { Action = InputAction.Reload });
        var reloading = place.Add(new Stack { Width = Length.Fill, Height = 16, Anchor = At.Bottom }, "reloading");
        var bar = reloading.Add(new Bar { Width = Length.Fill, Height = 16, Skin = BarSkin.Honey });
        place.Object.Add(new ReloadView
        {
            Director = place.Object.Add(new Director()),
            ReloadAlertDisplay = alert.Object,
            ReloadingAlertDisplay = reloading.Object,
            ReloadingFillTimer = bar,
        });
    }

    private static void AddNews(Widget root)
    {
        var hints = root.Add(new Column { Gap = 10, Anchor = At.Bottom, Offset = new(0, 142) }, "hints");
        FirstSteps.AddTo(hints);
        hints.Add(new PickupCard());
        root.Add(new KillNews { Anchor = At.Top, Offset = new(0, -150), KillEvent = root.World.Assets.Get<KillEvent>("kill_event") });

        var silence = root.Add(new Row { Gap = 8, Height = 44, Padding = new(16, 0), Anchor = At.Top, Offset = new(0, -206), Skin = Plate.Glass }, "silence");
        silence.AddIcon(Icons.WifiOff, 26, Palette.Honey);
        silence.AddLabel(TextStyle.Small, "ui_match_server_silent");
        root.Object.Add(new SilenceView { Shown = silence.Object });
    }

    private static void AddMouseControls(Widget root)
    {
        var place = root.AddLayer("mouse controls");
        var controls = place.AddLayer("controls");
        place.Object.Add(new MouseControlsViewModelProvider());
        place.Object.Add(new MouseControlsView { ControlsRoot = controls.Object });
        AddOver(controls, new ReticleUi
        {
            KillEvent = root.World.Assets.Get<KillEvent>("kill_event"),
            DamageEvent = root.World.Assets.Get<DamageEvent>("damage_event"),
        });
    }
}
