using Borvane.Client.Match.Hud;
using Borvane.Client.Ui.Look;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Game.Match;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>The HUD, on a connection with delay and packet loss.</summary>
public sealed class HudTests : IDisposable
{
    private static readonly Vector3 Here = new(0, 0, -26);

    private readonly GameMatch match = new(clients: 2, new LinkConditions(150, 0.02));

    public void Dispose() => match.Dispose();

    [Fact]
    public void A_weapon_never_shows_the_ammunition_of_another()
    {
        Begin();
        var slots = Find<InventoryView>().Slots;
        var wrong = new HashSet<string>();
        PickUp("shotgun_semiauto_epic");
        for (var frame = 0; frame < 900; frame++)
        {
            match.Step();
            if (frame > 200 && frame % 90 == 0)
                match.Tap(0, frame % 180 == 0 ? Key.D1 : Key.D2);

            foreach (var slot in slots)
            {
                if (slot.IsAmmoShown && slot.MaxAmmo != (slot.Weapon!.Id.Id.StartsWith("shotgun", StringComparison.Ordinal) ? 6 : 12))
                    wrong.Add($"{slot.Weapon} {slot.CurrentAmmo}/{slot.MaxAmmo} in frame {frame}");
            }
        }

        Assert.Empty(wrong);
        Assert.All(slots, slot => Assert.True(slot.IsAmmoShown));
    }

    [Fact]
    public void Perks_light_up_while_they_are_active()
    {
        var other = match.Play(1);
        match.Place(other, Here + new Vector3(9, 0, 0));
        var own = Begin("perk_covert_brawler_01", "perk_ace_thick_skin_01", "perk_covert_last_ditch_01");
        var perks = Find<PerkViewLayoutGroup>();
        bool[] Lit() => [.. perks.PerkViewInstances.Where(perk => perk.Object.IsActive).Select(perk => perk.IsLit)];
        Assert.Equal([false, false], Lit());

        match.Place(other, Here + new Vector3(3, 0, 0));
        match.Server.Run(() => match.OnServer(own).SetAttributeValue(own.HealthAttribute, 20));
        match.Run(1);
        Assert.Equal([true, true], Lit());
    }

    [Fact]
    public void Spectators_see_the_perks_of_the_watched_player_in_the_order_of_their_slots()
    {
        string[] perks = ["perk_covert_brawler_01", "perk_covert_last_ditch_01"];
        var other = match.Play(1, match.Server.Run(() => OpenMatch.NewLoadOut("id_item_hero_outlaw", perks)));
        match.Place(other, Here + new Vector3(9, 0, 0));
        var own = Begin(perks);
        match.Server.Run(() => match.OnServer(other).SetAttributeValue(other.HealthAttribute, 20));
        match.Server.Run(() =>
        {
            var victim = match.OnServer(own);
            victim.Settings.DamageEvent.TriggerDamage(500, 1, victim.AbilitySystemCharacter, match.OnServer(other).AbilitySystemCharacter, null, 0, 500);
            victim.ServerCmdKillSelf();
        });
        match.RunUntil(() => match.Clients[0].Run(() => ServiceLocator.Resolve<PlayerManager>().TrackedEntity.Value) == match.On(0, other));
        match.Run(1);
        var row = Find<PerkViewLayoutGroup>().Container.Object.Children;
        Assert.Equal([false, true], row.Where(perk => perk.IsActive).Select(perk => perk.Get<PerkView>()!.IsLit));
    }

    [Fact]
    public void The_grenade_button_is_disabled_during_a_reload()
    {
        var own = Begin();
        var grenade = Abilities().Single(view => view.AbilityViewType == AbilityViewModel.AbilityViewType.GadgetAbility);
        Assert.Equal(AbilityViewModel.State.Normal, grenade.ViewModel.CurrentState.Value);

        match.Pull(own, Here + Vector3.UnitX);
        own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX, CharacterActions.Reload);
        match.RunUntil(() => own.IsReloading.Value);
        match.Step();
        Assert.Equal(AbilityViewModel.State.Disabled, grenade.ViewModel.CurrentState.Value);
    }

    [Fact]
    public void A_character_without_a_weapon_gets_no_reload_hint()
    {
        var own = match.Play(0);
        var alert = match.Clients[0].Run(ServiceLocator.Resolve<ReloadAlertViewModel>);
        var isHinted = false;
        match.RunUntil(() =>
        {
            isHinted |= alert.IsShowingReloadAlert.Value;
            return own.MaxAmmo.Value > 0;
        });
        Assert.False(isHinted);
    }

    [Fact]
    public void A_reload_ends_with_a_full_magazine_and_no_reload_hint()
    {
        var own = Begin();
        var alert = match.Clients[0].Run(ServiceLocator.Resolve<ReloadAlertViewModel>);
        while (own.CurrentAmmo.Value > 2)
            match.Pull(own, Here + Vector3.UnitX);

        own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX, CharacterActions.Reload);
        match.RunUntil(() => own.IsReloading.Value);
        own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX, CharacterActions.None);
        match.RunUntil(() => !own.IsReloading.Value || alert.IsShowingReloadAlert.Value);
        Assert.Equal((own.MaxAmmo.Value, false), (own.CurrentAmmo.Value, alert.IsShowingReloadAlert.Value));
    }

    [Fact]
    public void Only_new_players_see_hints_for_running_firing_and_reloading()
    {
        var own = Begin();
        var steps = Find<FirstSteps>();
        bool[] Hints() => [steps.Run.IsActive, steps.Fire.Object.Parent!.IsActive, steps.Reload.IsActive];
        match.Run(0.1);
        Assert.Equal([true, true, false], Hints());

        own.PlayerInput.Set(Vector2.UnitX, Here + Vector3.UnitX, CharacterActions.None);
        match.Run(1);
        while (own.CurrentAmmo.Value > own.MaxAmmo.Value - 4)
            match.Pull(own, Here + Vector3.UnitX);

        match.Run(0.1);
        Assert.Equal([false, false, true], Hints());

        own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX, CharacterActions.Reload);
        match.RunUntil(() => own.IsReloading.Value);
        match.Run(0.1);
        Assert.Equal([false, false, false], Hints());

        // The next match creates a new HUD.
        var screen = match.Clients[0].Run(() => new SceneObject("next display").Add(new ScreenRoot()));
        match.Clients[0].Run(() =>
        {
            FirstSteps.AddTo(screen);
            match.Clients[0].Place(screen.Object);
        });
        steps = screen.Object.GetInChildren<FirstSteps>()!;
        match.Run(0.1);
        Assert.Equal([false, false, false], Hints());
    }

    [Fact]
    public void The_hint_for_firing_stays_when_the_weapon_is_changed()
    {
        Begin();
        PickUp("shotgun_semiauto_epic");
        match.Run(2);
        for (var i = 0; i < 10; i++)
        {
            match.Tap(0, i % 2 == 0 ? Key.D1 : Key.D2);
            match.Run(1.2);
        }

        Assert.True(Find<FirstSteps>().Fire.Object.Parent!.IsActive);
    }

    [Fact]
    public void Names_and_bars_are_shown_above_characters_that_are_near_and_alive()
    {
        var own = Begin();
        var other = match.Play(1);
        var seen = match.On(0, other);
        CharacterView View() => Find<CharacterViewManager>().Views.Single(view => view.Target == seen);

        match.Place(other, Here + new Vector3(19, 0, 0));
        match.Run(1);
        Assert.True(View().IsShown);

        match.Place(other, Here + new Vector3(22, 0, 0));
        match.Run(1);
        Assert.False(View().IsShown);

        match.Server.Run(() => match.OnServer(other).ServerCmdKillSelf());
        match.Run(1);
        Assert.Equal([own], Find<CharacterViewManager>().Views.Select(view => view.Target));
    }

    [Fact]
    public void Three_kills_make_the_aircraft_available()
    {
        var own = Begin();
        var streak = Find<KillStreakView>();
        void Kill(int sum)
        {
            match.Server.Run(() => match.OnServer(own).SetAttributeValue(own.Settings.KillCount, sum));
            match.Run(0.5);
        }

        Assert.Equal((KillStreakViewModel.State.Inactive, ""), (streak.State, streak.Progress));
        Kill(1);
        Assert.Equal((KillStreakViewModel.State.InProgress, "1/3"), (streak.State, streak.Progress));
        match.Run(3);
        Assert.Equal("", streak.Progress);
        Kill(3);
        Assert.Equal((KillStreakViewModel.State.Ready, ""), (streak.State, streak.Progress));
    }

    [Fact]
    public void Using_an_ability_during_its_cooldown_shows_a_hint()
    {
        Begin();
        match.Tap(0, Key.Space);
        match.Run(0.4);
        match.Tap(0, Key.Space);
        match.Run(0.4);
        var tooltip = Find<FeedbackTooltip>();
        Assert.True(tooltip.Object.IsActive && tooltip.Opacity == 1);
        match.Run(1.5);
        Assert.False(tooltip.Object.IsActive);
    }

    [Fact]
    public void The_Ring_its_warning_and_the_arrow_to_safety_are_shown_only_in_a_match_and_while_a_safe_zone_is_left()
    {
        Begin();
        var ring = match.Server.Run(ServiceLocator.Resolve<IShrinkingRing>);
        match.RunUntil(() => ring.Round.Value > 0, atMost: 90);
        Assert.Equal((true, false, false), Shown());
        foreach (var (radius, state, isShown) in new[] { (10, ServerMatchState.InGame, true), (0, ServerMatchState.InGame, false), (10, ServerMatchState.EndGame, false) })
        {
            match.Clients[0].Run(() => ServiceLocator.Resolve<MatchSessionModel>().MatchState.Value = state);
            ring.UpdateNextRingData(new(Here.X + 30, Here.Z), radius);
            ring.UpdateCurrentRingData(new(Here.X + 30, Here.Z), radius);
            match.Run(1.5);
            Assert.Equal((isShown, isShown, isShown), Shown());
        }

        (bool Ring, bool Words, bool Arrow) Shown()
        {
            var texts = match.Clients[0].View.Screen.Items.ToArray().Select(item => item.Text).ToArray();
            return (texts.Contains(Icons.Cyclone), texts.Contains(match.Clients[0].Translations["ui_match_outside_ring"]), texts.Contains(Icons.North));
        }
    }

    [Fact]
    public void The_HUD_disappears_after_the_match()
    {
        Begin();
        var display = Find<HudView>().Root.Get<WidgetGroup>()!;
        Assert.Equal((true, 1f), (display.Object.IsActive, display.Opacity));

        match.Clients[0].Run(() => ServiceLocator.Resolve<MatchSessionModel>().ResultPosition.Value = 1);
        match.Run(0.5);
        Assert.Equal(0, display.Opacity);
        Assert.Empty(Find<CharacterViewManager>().Views);
    }

    [Theory]
    [InlineData(false, false, true, false)]
    [InlineData(false, true, false, true)]
    [InlineData(true, true, false, false)]
    [InlineData(true, false, false, false)]
    public void Only_the_controls_of_the_current_device_are_shown(bool onGamepad, bool withMouse, bool isTouchShown, bool isMouseShown)
    {
        Begin();
        match.Clients[0].Run(() =>
        {
            var input = ServiceLocator.Resolve<InputModel>();
            input.IsControllerActive.Value = onGamepad;
            input.IsMouseFiringEnabled.Value = withMouse;
        });
        Assert.Equal((isTouchShown, isMouseShown), (Find<TouchControlsView>().ControlsRoot.IsActive, Find<MouseControlsView>().ControlsRoot.IsActive));
    }

    [Theory]
    [InlineData(10, 3)]
    [InlineData(7, 3)]
    [InlineData(0, 0)]
    public void The_limit_for_low_ammunition_is_30_percent_of_the_magazine_rounded_up(float clip, int limit) =>
        Assert.Equal(limit, new ReloadAlertViewModel(new UIAssetFinder { AmmoReloadAlertPercentage = 30 }).CalculateAlertLimit(clip));

    private PlayerEntity Begin(params string[] perks)
    {
        var own = match.Play(0, match.Server.Run(() => OpenMatch.NewLoadOut("id_item_hero_outlaw", perks)));
        match.Place(own, Here);
        match.Run(3);
        return own;
    }

    private void PickUp(string weapon) => match.Server.Run(() => ServiceLocator.Resolve<CollectibleSpawner>().DoSpawnCollectible(
        match.Server.Assets.Get<CollectibleData>($"data_collectible_{weapon}"), Here, Here, false, ""));

    private List<AbilityView> Abilities()
    {
        var found = new List<AbilityView>();
        Find<HudView>().Root.CollectInChildren(found);
        return found;
    }

    private T Find<T>()
        where T : Component => match.Clients[0].Run(() => match.Clients[0].Scenes.FindComponent<T>()!);
}
