using Borvane.Client.Match.Texts;
using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Game.Core;

namespace Borvane.Client.Lobby;

/// <summary>Goes through the heroes whom the player owns, one after the other.</summary>
/// <param name="name">His name.</param>
/// <param name="skills">What he is and can do.</param>
public sealed class HeroChooser(Label name, Label skills, Button previous, Button next)
{
    private readonly IInventoryRepository inventory = ServiceLocator.Resolve<IInventoryRepository>();
    private readonly PlayerLoadOutSelectionModel selection = ServiceLocator.Resolve<PlayerLoadOutSelectionModel>();

    /// <summary>Takes an owned hero into the next match, with what he wears.</summary>
    public static void Select(InventoryItem? hero)
    {
        var worn = ServiceLocator.Resolve<IPlayerSessionModel>().GetAllCharactersEquipment();
        ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SetSelectedHero(
            hero, hero is null ? worn : StarterLoadOut.Complete(worn, hero, ServiceLocator.Resolve<IInventoryRepository>()));
    }

    /// <summary>Works until the group ends.</summary>
    public void Begin(CompositeDisposable group)
    {
        previous.Clicked.Listen(this, group, _ => Step(-1));
        next.Clicked.Listen(this, group, _ => Step(1));
        selection.SelectedHeroCharacterItemData.WhereNotNull().Listen(this, group, hero =>
        {
            name.Term = hero.NameLocalizationKey;
            skills.Text = string.Join(" · ", MovesOf(hero)
                .Prepend(ServiceLocator.Resolve<IHeroClassClientRepository>()[hero.HeroClass].TitleLocalizationKey)
                .Select(term => World.Current.Translations[term]));
        });
    }

    private static IEnumerable<string> MovesOf(CharacterItemData hero)
    {
        var moves = new List<DropTableItemProbability>();
        hero.HeroAbilityDropTable?.GetDropTableItemProbabilities(moves, 1);
        return moves.Select(move => move.ItemData.NameLocalizationKey);
    }

    private void Step(int way)
    {
        var heroes = inventory.Inventory.Value.Where(item => item.ItemData is CharacterItemData).ToArray();
        if (heroes.Length == 0)
            return;

        var present = Array.FindIndex(heroes, hero => hero.InventoryItemId!.Id == selection.SelectedHeroAssetId.Value);
        var chosen = heroes[(present + way + heroes.Length) % heroes.Length];
        ServiceLocator.Resolve<ISaveService>().SaveSelectedHeroAssetId(chosen.InventoryItemId!.Id);
        Select(chosen);
    }
}
