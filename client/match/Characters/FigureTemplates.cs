using Borvane.Animation;
using Borvane.Client.Match.Effects;
using Borvane.Client.Match.Pickups;
using Borvane.Client.Match.Weapons;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Characters;

/// <summary>The pooled templates of a match: a figure for each hero, a model for each weapon, effects and pickups.</summary>
public static class FigureTemplates
{
    private static readonly Template[] Pooled =
    [
        .. HeroModels.Names.Select(hero => new Template(NameOf(hero), figure => BuildHero(figure, hero))),
        .. from family in Guns.FamilyNames
           from rarity in Enum.GetValues<WeaponRarity>()
           select new Template($"weapon_{family}_{rarity.ToString().ToLowerInvariant()}", weapon => BuildWeapon(weapon, family, rarity)),
        .. PickupTemplates.All,
        .. EffectTemplates.All,
    ];

    /// <summary>The template of the pool manager; each client has one.</summary>
    public static Template Pools { get; } = new("pools", pools => pools.Add(new PoolManager(Pooled.Select(template => new PoolItem
    {
        AssetReference = new(template.Name),
        PoolGroup = PoolConstants.IN_GAME_POOL,
    }))));

    public static IReadOnlyList<Template> All { get; } = [Pools, .. Pooled];

    public static string NameOf(string characterId) => $"hero_{characterId}";

    private static void BuildHero(SceneObject figure, string hero)
    {
        var view = figure.Add(new ModelView { Model = HeroModels.Find(hero)!, IsOutlined = true });
        view.PlaceAt(Body.RightWeaponPivot);
        view.PlaceAt(Body.LeftWeaponPivot);
        figure.Add(new Animator { Controller = CharacterAnimations.OneHanded });
        figure.Add(new KeptInSight());
    }

    private static void BuildWeapon(SceneObject weapon, string family, WeaponRarity rarity)
    {
        var view = weapon.Add(new ModelView { Model = Guns.Find(family, rarity)!, IsOutlined = true });
        weapon.Add(new WeaponVisual { Muzzle = view.PlaceAt(Guns.Muzzle), Feel = World.Current.Assets.Get<WeaponFeel>(family) });
    }
}
