using Borvane.Client.Inventory;

namespace Borvane.Tests.Gallery;

/// <summary>
/// All screens that can be opened on their own. ./test draws each of them into artifacts/pictures/ and checks its layout in
/// windows of all shapes, also with longer texts. dotnet run --project tests/gallery NAME opens one interactively.
/// </summary>
public static class GalleryScreens
{
    public static readonly GalleryScreen[] All =
    [
        new("parts", PartsScreen.Build) { IsBoard = true },
        new("items", SampleScreens.Items),
        new("fields", SampleScreens.Fields),
        new("question", PopupScreens.BuildQuestion),
        new("notice", PopupScreens.BuildNotice),
        new("hint", PopupScreens.BuildHint),
        new("errors", PopupScreens.BuildErrors),
        new("loading", StartScreens.BuildLoading),
        new("sign-in", StartScreens.BuildSignIn),
        new("player", StartScreens.BuildPlayer),
        new("heroes", HeroScreens.BuildRoster),
        new("hero", HeroScreens.BuildDetails),
        new("hero-new", HeroScreens.BuildNewHero),
        new("hero-transfer", HeroScreens.BuildTransfer),
        new("missing-currency", HeroScreens.BuildMissingCurrency),
        new("gadgets", InventoryScreens.Tab(InventoryTab.Gadgets)),
        new("blueprints", InventoryScreens.Tab(InventoryTab.Crafting)),
        new("crates", InventoryScreens.Tab(InventoryTab.Crates)),
        new("perks", InventoryScreens.Tab(InventoryTab.Perks, (InventoryTabFlag)15)),
        new("no-items", InventoryScreens.BuildEmpty),
        new("equip", InventoryScreens.BuildEquip),
        new("item-information", InventoryScreens.BuildInformation),
        new("crate-contents", InventoryScreens.BuildCrate),
        new("crafting", CraftingScreens.BuildBlueprint),
        new("crafting-missing", CraftingScreens.BuildMissing),
        new("upgrading", CraftingScreens.BuildPerk),
        new("crafting-question", CraftingScreens.BuildQuestion),
        new("upgrading-question", CraftingScreens.BuildPerkQuestion),
        new("shells", CraftingScreens.BuildShells),
        new("shells-missing-fragments", CraftingScreens.BuildMissingFragments),
        new("shells-about-price", CraftingScreens.BuildAboutPrice),
        new("shells-question", CraftingScreens.BuildShellsQuestion),
        new("shells-price-rise", CraftingScreens.BuildShellsPriceRise),
        new("crate", RewardScreens.BuildCrate),
        new("crafted", RewardScreens.BuildCrafted),
        new("craft-failed", RewardScreens.BuildFailed),
        new("perk-upgraded", RewardScreens.BuildUpgraded),
        new("new-hero", RewardScreens.BuildHero),
        new("rewards", RewardScreens.BuildSummary),
        new("many-rewards", RewardScreens.BuildPages),
        new("quests", QuestScreens.BuildQuests),
        new("other-quests", QuestScreens.BuildOtherQuests),
        new("quest-boost", QuestScreens.BuildBoost),
        new("levels", QuestScreens.BuildLevels),
        new("last-level", QuestScreens.BuildLastLevel),
        new("level-up", QuestScreens.BuildLevelUp),
        new("season", SeasonScreens.BuildSeason),
        new("season-premium", SeasonScreens.BuildPremium),
        new("season-end", SeasonScreens.BuildLastLevel),
        new("premium-offer", SeasonScreens.BuildPremiumOffer),
        new("level-offer", SeasonScreens.BuildLevelOffer),
        new("season-over", SeasonScreens.BuildSeasonOver),
        new("new-season", SeasonScreens.BuildNewSeason),
        new("shop", SeasonScreens.BuildShop),
        new("gift", SeasonScreens.BuildGift),
        new("no-gift", SeasonScreens.BuildNoGift),
    ];
}
