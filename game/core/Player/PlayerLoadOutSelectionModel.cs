using Borvane.Protocol.Matchmaking;
using Borvane.Protocol.PlayerData;

namespace Borvane.Game.Core;

/// <summary>The hero that the player takes into the next match, with the gadget and the perks equipped on it.</summary>
public sealed class PlayerLoadOutSelectionModel(IReadOnlyReactiveProperty<string> walletId, IReadOnlyReactiveProperty<string> sessionId)
{
    private readonly ReactiveProperty<string?> selectedHeroAssetId = new();
    private readonly ReactiveProperty<CharacterItemData?> selectedHeroCharacterItemData = new();
    private readonly ReactiveProperty<string> selectedGadgetAssetId = new("");
    private readonly ReactiveCollection<string> selectedPerksAssetIds = [];

    /// <summary>The catalogue's entry of every owned item, by the owned item's id. Updated by the lobby.</summary>
    public Dictionary<string, ItemData>? AssetIdItemDataLookUp { get; set; } = [];

    public IReadOnlyReactiveProperty<string> WalletId => walletId;

    public IReadOnlyReactiveProperty<string> SessionId => sessionId;

    /// <summary>Null before the first selection; empty if the selected item is no hero.</summary>
    public IReadOnlyReactiveProperty<string?> SelectedHeroAssetId => selectedHeroAssetId;

    public IReadOnlyReactiveProperty<CharacterItemData?> SelectedHeroCharacterItemData => selectedHeroCharacterItemData;

    public IReadOnlyReactiveCollection<string> SelectedPerksAssetIds => selectedPerksAssetIds;

    public void SetSelectedHero(InventoryItem? selectedHeroItem, AllCharactersEquipment? allCharactersEquipment)
    {
        var character = selectedHeroItem?.ItemData as CharacterItemData;
        selectedHeroAssetId.Value = character is null ? "" : AssetIdUtils.ToStringId(selectedHeroItem!.InventoryItemId);
        selectedHeroCharacterItemData.Value = character;
        UpdateSelectedGadgetAssetId(allCharactersEquipment);
        UpdateSelectedPerksAssetIds(allCharactersEquipment);
    }

    public void UpdateSelectedGadgetAssetId(AllCharactersEquipment? allEquipment)
    {
        var gadgets = EquipmentOfHero(allEquipment)?.Gadgets ?? [];
        if (gadgets.Count > 1)
            World.Current.Log.Error($"[Gadget] Character {selectedHeroAssetId.Value} has more than 1 gadget equipped");

        selectedGadgetAssetId.Value = gadgets.Count > 0 ? gadgets[0] : "";
    }

    public void UpdateSelectedPerksAssetIds(AllCharactersEquipment? allEquipment)
    {
        selectedPerksAssetIds.Clear();
        foreach (var perk in EquipmentOfHero(allEquipment)?.Perks ?? [])
            selectedPerksAssetIds.Add(perk);
    }

    /// <summary>
    /// Returns the ids of the owned hero and of its catalogue item. If it isn't owned, returns false and two empty texts.
    /// </summary>
    public bool TryGetSelectedHeroAssetAndCharacterItemId(out string assetId, out string characterItemId) =>
        TryGetSelectedAssetAndItemId<CharacterItemData>(selectedHeroAssetId.Value, out assetId, out characterItemId);

    /// <inheritdoc cref="TryGetSelectedHeroAssetAndCharacterItemId"/>
    public bool TryGetSelectedGadgetAssetAndItemId(out string assetId, out string itemId) =>
        TryGetSelectedAssetAndItemId<ItemData>(selectedGadgetAssetId.Value, out assetId, out itemId);

    /// <summary>Appends the owned ones of the selected perks. A perk that is no longer owned leaves its slot free.</summary>
    public bool TryGetSelectedPerksAssetAndItemId(IList<PerksSlotData> perksSlotData)
    {
        if (AssetIdItemDataLookUp is not { } owned || selectedPerksAssetIds.Count == 0)
            return false;

        for (var i = 0; i < selectedPerksAssetIds.Count; i++)
        {
            var perk = selectedPerksAssetIds[i];
            if (owned.TryGetValue(perk, out var item))
                perksSlotData.Add(new PerksSlotData { Slot = (uint)i + 1, AssetId = perk, ItemId = item.Id });
        }

        return true;
    }

    /// <summary>Returns the player's data for a match server. Missing values stay empty.</summary>
    public PlayerLoadOutData Describe(string playerName)
    {
        var loadOut = new PlayerLoadOutData { PlayerName = playerName, WalletId = WalletId.Value ?? "", SessionId = SessionId.Value ?? "" };
        TryGetSelectedHeroAssetAndCharacterItemId(out var hero, out var heroItem);
        TryGetSelectedGadgetAssetAndItemId(out var gadget, out var gadgetItem);
        TryGetSelectedPerksAssetAndItemId(loadOut.PerksSlotData);
        loadOut.CharacterAssetId = hero;
        loadOut.CharacterItemId = heroItem;
        loadOut.GadgetAssetId = gadget;
        loadOut.GadgetItemId = gadgetItem;
        return loadOut;
    }

    private bool TryGetSelectedAssetAndItemId<T>(string? selectedAssetId, out string assetId, out string itemId)
        where T : ItemData
    {
        var item = string.IsNullOrEmpty(selectedAssetId) ? null : AssetIdItemDataLookUp?.GetValueOrDefault(selectedAssetId) as T;
        (assetId, itemId) = item is null ? ("", "") : (selectedAssetId!, item.Id);
        return item is not null;
    }

    private CharacterEquipment? EquipmentOfHero(AllCharactersEquipment? allEquipment) =>
        selectedHeroAssetId.Value is { } hero && allEquipment?.Entries.TryGetValue(hero, out var equipment) == true ? equipment : null;
}
