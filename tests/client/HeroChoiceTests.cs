using Borvane.Client.Heroes;
using Borvane.Client.Inventory;
using Borvane.Client.Lobby;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>Choosing a hero and its equipment.</summary>
public sealed class HeroChoiceTests : IDisposable
{
    private const string Dragon = "id_item_gadget_grenade_goldendragon_legendary";
    private const string Skull = "id_item_gadget_grenade_skullandbones_legendary";

    private readonly TestPlayer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void The_hero_selected_in_the_roster_is_played()
    {
        var before = Selected;
        OpenRoster();
        var roster = player.Client.Scenes.FindComponent<HeroRosterView>()!.ViewModel!;
        var heroes = roster.TabItems.Value.Select(cell => cell.ItemData!).ToArray();
        Assert.Equal((20, before), (heroes.Length, heroes[0].Id));
        Assert.Equal(heroes.Skip(1).OrderByDescending(hero => hero.Rarity), heroes.Skip(1));
        player.Press(Key.Down);
        player.Press(Key.Right);
        Open<HeroInfoView>();
        Open<LobbyView>();
        var chosen = Selected;
        Assert.NotEqual(before, chosen);

        Play();
        Assert.Equal(chosen, ReceivedLoadOut.CharacterItemId);
    }

    [Fact]
    public void A_hero_has_the_stats_and_equipment_from_its_page_in_every_match()
    {
        OpenRoster();
        Open<HeroInfoView>(Key.Right);
        var shown = player.Client.Run(() =>
        {
            var least = ServiceLocator.Resolve<ICharacterRepository>().HeroStatsConfig.MinPoints;
            var stats = player.Find<HeroInfoView>().HeroStatUi.Select(stat => $"{stat.Attribute.Name} {stat.ActiveStatBlocks.Points + least - 1}");
            var worn = ServiceLocator.Resolve<HeroInfoViewModel>().LoadOut.Value!;
            return string.Join(", ", [.. stats, worn.Gadget.Item.Id, .. worn.Perks.Select(perk => perk.Item.Id)]);
        });
        Open<LobbyView>();
        for (var round = 0; round < 2; round++)
        {
            Play();
            var received = ReceivedLoadOut;
            Assert.Equal(shown, string.Join(", ",
                [
                    .. received.CharacterDynamicData.StatValues.Select(stat => $"{stat.Name} {stat.Value}"),
                    received.GadgetItemId,
                    .. received.PerksSlotData.Select(perk => perk.ItemId),
                ]));
            player.Win();
            player.Return();
        }
    }

    [Fact]
    public void A_hero_plays_with_exactly_its_equipment()
    {
        const string grenade = "id_item_gadget_grenade_name1_epic";
        string[] perks = ["id_item_perk_ace_thick_skin_01", "id_item_perk_gunner_vampire_02", "id_item_perk_covert_brawler_03"];
        player.Client.Run(() =>
        {
            ServiceLocator.Resolve<IFtueService>().AddState(MetaState.AboutPerks | MetaState.PerksUpgrading | MetaState.ShowEquipGrenadePrompt);
            var bag = ServiceLocator.Resolve<IInventoryRepository>();
            bag.UpdateUnequippedItem(bag.FindByItemId("id_item_currency_soft")! with { Quantity = 100_000 }, notify: true);
        });
        OpenRoster();
        Open<HeroInfoView>();
        OpenInventory(info => info.OpenInventoryGadgetCommand);
        Equip(grenade);
        var first = Shown;
        Leave<HeroInfoView>();
        Leave<HeroRosterView>();
        Open<HeroInfoView>(Key.Right);
        var second = Shown;
        Assert.NotEqual(first, second);

        OpenInventory(info => info.OpenInventoryGadgetCommand);
        Equip(grenade);
        Leave<HeroInfoView>();

        // Clicking on an equipped item offers to unequip it.
        OpenInventory(info => info.OpenInventoryGadgetCommand);
        Assert.Equal(grenade, Inventory.SelectedInventoryItem.Value!.ItemData!.Id);
        Assert.Contains("Unequip", player.Texts);
        Leave<HeroInfoView>();
        OpenInventory(info => info.OpenInventoryPerksCommand);
        foreach (var perk in perks)
            Equip(perk);

        Choose("id_item_perk_aid_quick_fix_01");
        Assert.Contains("slots are taken", player.Texts);
        player.Press(Key.Enter);
        Leave<HeroInfoView>();
        OpenInventory(info => info.OpenInventoryPerksCommand);
        Assert.Equal(second, Inventory.SelectedInventoryItem.Value!.Item!.HostId);
        Leave<HeroInfoView>();
        Open<LobbyView>();

        // The first hero keeps its grenade, as the player has several.
        Assert.Single(player.Client.Run(() => ServiceLocator.Resolve<IPlayerSessionModel>().GetCharacterEquipment(first)!.Gadgets));

        Play();
        Assert.Equal((second, grenade), (ReceivedLoadOut.CharacterAssetId, ReceivedLoadOut.GadgetItemId));
        Assert.Equal(perks, ReceivedLoadOut.PerksSlotData.Select(perk => perk.ItemId));
    }

    [Fact]
    public void A_gadget_is_taken_from_another_hero_even_if_the_inventory_changes_during_the_question()
    {
        player.Client.Run(() => ServiceLocator.Resolve<IFtueService>().AddState(MetaState.ShowEquipGrenadePrompt));
        player.Client.Run(() => Bag.UpdateUnequippedItem(Bag.FindByItemId(Skull)! with { Quantity = 1 }, notify: true));
        var heroes = player.Client.Run(() => Bag.Inventory.Value.OfType<InventoryItemCharacter>().Take(3).Select(hero => hero.InventoryItemId!.Id).ToArray());
        OpenGadgetsOf(heroes[0]);
        Equip(Dragon);
        OpenGadgetsOf(heroes[1]);
        Equip(Skull);
        OpenGadgetsOf(heroes[2]);
        Choose(Skull);
        player.Client.Run(() => Bag.NotifyChanges());
        player.Matches.Run(0.5);
        player.Press(Key.Enter);
        player.Matches.RunUntil(player.Shows<InventoryView>);
        Assert.Equal([Dragon, null, Skull], player.Client.Run(() =>
            heroes.Select(hero => Bag.EquippedItems.FirstOrDefault(item => item.HostId == hero)?.ItemData?.Id).ToArray()));
    }

    [Fact]
    public void A_spare_gadget_is_used_before_one_of_another_hero()
    {
        player.Client.Run(() => ServiceLocator.Resolve<IFtueService>().AddState(MetaState.ShowEquipGrenadePrompt));
        player.Client.Run(() => Bag.UpdateUnequippedItem(Bag.FindByItemId(Dragon)! with { Quantity = 2 }, notify: true));
        var heroes = player.Client.Run(() => Bag.Inventory.Value.OfType<InventoryItemCharacter>().Take(3).Select(hero => hero.InventoryItemId!.Id).ToArray());
        foreach (var hero in heroes)
        {
            OpenGadgetsOf(hero);
            Choose(Dragon);
            Assert.Equal(hero == heroes[2], player.Texts.Contains("Another hero", StringComparison.Ordinal));
            player.Press(Key.Enter);
            player.Matches.RunUntil(player.Shows<InventoryView>);
            player.Matches.Run(0.5);
            Assert.Equal(Dragon, Inventory.SelectedInventoryItem.Value!.ItemData!.Id);
        }

        // The third hero has got the gadget of the first one, whose cell was selected.
        Assert.Equal([heroes[1], heroes[2]], player.Client.Run(() => Bag.EquippedItems.Select(item => item.HostId)));
    }

    [Fact]
    public void Equipping_a_gadget_keeps_the_perks_and_unequipping_it_restores_the_default_gadget()
    {
        player.Client.Run(() => ServiceLocator.Resolve<IFtueService>().AddState(MetaState.ShowEquipGrenadePrompt));
        var before = LoadOut;
        Assert.Equal(3, before.PerksSlotData.Count);
        OpenGadgetsOf(before.CharacterAssetId);
        Equip(Dragon);
        Leave<LobbyView>();
        Assert.Equal((Dragon, before.PerksSlotData), (LoadOut.GadgetItemId, LoadOut.PerksSlotData));

        OpenRoster();
        Open<HeroInfoView>();
        Assert.Equal(Dragon, ShownGadget());
        player.Client.Run(() => ServiceLocator.Resolve<IInventoryViewModel>().InventoryLoadOutModel.UnequipGadget(Bag.EquippedItems.Single()).Subscribe());
        Assert.Equal((null, before), (ShownGadget(), LoadOut));

        string? ShownGadget() => player.Client.Run(() => ServiceLocator.Resolve<HeroInfoViewModel>().EquippedGadgetViewModel.Value?.ItemData!.Id);
    }

    [Fact]
    public void Equipping_a_default_perk_of_the_class_at_any_level_keeps_the_other_defaults() => player.Client.Run(() =>
    {
        foreach (var hero in World.Current.Assets.All<CharacterItemData>())
        {
            var defaults = HeroLoadOut.Of(hero, [], []).Perks;
            foreach (var perk in defaults)
            {
                foreach (var level in (string[])["01", "02"])
                {
                    var own = new WornItem(World.Current.Assets.Get<AbilityItemData>(perk.Item.AssetName.Replace("01", level)));
                    Assert.Equal(defaults.Except([perk]).Append(own).ToHashSet(), HeroLoadOut.Of(hero, [], [own]).Perks.ToHashSet());
                }
            }
        }
    });

    private static IInventoryRepository Bag => ServiceLocator.Resolve<IInventoryRepository>();

    private InventoryViewModel Inventory => player.Client.Run(() => (InventoryViewModel)ServiceLocator.Resolve<IInventoryViewModel>());

    /// <summary>The loadout with which the player would start a match now.</summary>
    private PlayerLoadOutData LoadOut => player.Client.Run(() => ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().Describe(""));

    private string Shown => player.Client.Run(() => ServiceLocator.Resolve<HeroRosterInfoModel>().HeroAssetId.Value!);

    private string Selected => player.Client.Run(() => ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SelectedHeroCharacterItemData.Value!.Id);

    /// <summary>The loadout that the server has received.</summary>
    private PlayerLoadOutData ReceivedLoadOut => player.Matches.Session.PlayersInMatch.Single(character => character.IsHumanPlayer).PlayerLoadOutData.Value!;

    /// <summary>Opens the roster as the signpost in the lobby does.</summary>
    private void OpenRoster()
    {
        player.Client.Run(() => ServiceLocator.Resolve<LobbyViewModel>().OpenHeroRosterCommand.Execute());
        player.Matches.RunUntil(player.Shows<HeroRosterView>);
        player.Matches.Run(0.5);
    }

    private void Play()
    {
        player.Matches.RunUntil(() => player.IsLobbyReady);
        player.Client.Run(() => player.Client.Selection.Select(player.Client.Scenes.FindComponent<LobbyView>()!.PlayButton.Object));
        player.Play(1);
    }

    /// <summary>Moves the selection to a button, and opens a screen with it.</summary>
    private void Open<T>(params Key[] steps)
        where T : ReactiveView
    {
        foreach (var step in steps)
            player.Press(step);

        player.Press(Key.Enter);
        player.Matches.RunUntil(player.Shows<T>);
        player.Matches.Run(0.5);
    }

    private void Leave<T>()
        where T : ReactiveView
    {
        player.Press(Key.Escape);
        player.Matches.RunUntil(player.Shows<T>);
        player.Matches.Run(0.5);
    }

    private void OpenInventory(Func<HeroInfoViewModel, ReactiveCommand> slot)
    {
        player.Client.Run(() => slot(ServiceLocator.Resolve<HeroInfoViewModel>()).Execute());
        player.Matches.RunUntil(player.Shows<InventoryView>);
        player.Matches.Run(0.5);
    }

    private void OpenGadgetsOf(string hero)
    {
        player.Client.Run(() =>
        {
            var inventory = ServiceLocator.Resolve<IInventoryViewModel>();
            inventory.InventoryLoadOutModel.SetSelectedHeroAssetId(hero);
            inventory.ShowTab(InventoryTab.Gadgets, default);
        });
        player.Matches.RunUntil(player.Shows<InventoryView>);
        player.Matches.Run(0.5);
    }

    /// <summary>Selects an owned item and presses its button.</summary>
    private void Choose(string item)
    {
        player.Client.Run(() =>
        {
            var inventory = (InventoryViewModel)ServiceLocator.Resolve<IInventoryViewModel>();
            inventory.OnSelected(inventory.TabItems.Value.First(cell => cell.ItemData!.Id == item));
            inventory.ItemDetailsViewModel.ItemActionCommand.Execute();
        });
        player.Matches.Run(1);
    }

    private void Equip(string item)
    {
        Choose(item);
        player.Press(Key.Enter);
        player.Matches.RunUntil(player.Shows<InventoryView>);
        player.Matches.Run(0.5);
    }
}
