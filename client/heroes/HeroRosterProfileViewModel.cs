using Borvane.Client.Inventory;
using Borvane.Client.Match.Texts;
using Borvane.Client.Ui.Pictures;
using Borvane.Game.Core;

namespace Borvane.Client.Heroes;

/// <summary>An owned hero as an item, with the icon and texts of its class.</summary>
public sealed class HeroRosterProfileViewModel : InventoryItemViewModel
{
    /// <summary>One of the interface's icons, by its name.</summary>
    public string? ClassIcon { get; private set; }

    public string ClassTitleLocalizationKey { get; private set; } = "";

    public string ClassDescriptionLocalizationKey { get; private set; } = "";

    public override ScreenPicture? Icon => ItemData is CharacterItemData hero ? FighterPictures.FindPortrait(hero.CharacterId.Id) : base.Icon;

    public override void SetItem(
        InventoryItem? item,
        ItemData itemData,
        QuantityFormat format,
        uint quantity,
        uint targetQuantity,
        float percentage,
        IItemRarityClientRepository rarityRepository)
    {
        base.SetItem(item, itemData, format, quantity, targetQuantity, percentage, rarityRepository);
        if (itemData is not CharacterItemData hero
            || !ServiceLocator.Resolve<IHeroClassClientRepository>().TryGetValue(hero.HeroClass, out var heroClass))
        {
            return;
        }

        ClassIcon = heroClass.Icon;
        ClassTitleLocalizationKey = heroClass.TitleLocalizationKey;
        ClassDescriptionLocalizationKey = heroClass.DescriptionLocalizationKey;
    }
}
