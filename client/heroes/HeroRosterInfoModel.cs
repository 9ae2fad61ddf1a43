using Borvane.Client.Inventory;
using Borvane.Game.Core;

namespace Borvane.Client.Heroes;

/// <summary>The hero whose details are shown. The roster sets it.</summary>
public sealed class HeroRosterInfoModel
{
    private readonly ReactiveProperty<HeroRosterProfileViewModel?> heroViewModel = new();
    private readonly ReactiveProperty<string?> heroAssetId = new();
    private readonly ReactiveProperty<CharacterItemData?> heroCharacterItemData = new();

    public IReadOnlyReactiveProperty<HeroRosterProfileViewModel?> HeroViewModel => heroViewModel;

    public IReadOnlyReactiveProperty<string?> HeroAssetId => heroAssetId;

    public IReadOnlyReactiveProperty<CharacterItemData?> HeroCharacterItemData => heroCharacterItemData;

    public void SetSelectedHeroData(HeroRosterProfileViewModel? cell)
    {
        heroAssetId.Value = cell?.Item?.InventoryItemId?.Id ?? "";
        heroCharacterItemData.Value = cell?.ItemData as CharacterItemData;
        heroViewModel.Value = cell is null ? null : Copy(cell);
    }

    /// <summary>The roster's cells go back to their pool and are reused for other heroes, so the details need a copy.</summary>
    private static HeroRosterProfileViewModel Copy(HeroRosterProfileViewModel cell)
    {
        var copy = new HeroRosterProfileViewModel();
        if (cell.ItemData is not null)
            copy.SetItem(cell.Item, cell.ItemData, InventoryItemViewModel.QuantityFormat.None, 1, 0, 0, ServiceLocator.Resolve<IItemRarityClientRepository>());

        return copy;
    }
}
