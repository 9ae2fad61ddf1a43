using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Texts;

/// <summary>
/// When a perk does something for its bearer, for the display alone. One asset serves every perk that names it, and looks at
/// the bearer whom it was given last.
/// </summary>
public abstract class AbstractPerkEffectActiveCondition : DataAsset
{
    private static readonly ReactiveProperty<bool> Never = new();

    public IReadOnlyReactiveProperty<bool> IsPerkEffectActive { get; protected set; } = Never;

    /// <summary>Looks at whoever bears a perk, for as long as the group lives.</summary>
    public abstract void Initialize(CompositeDisposable disposables, AbilitySpec abilitySpec);

    protected static IReadOnlyReactiveProperty<bool> Watch(CompositeDisposable disposables, Func<bool> read) =>
        new ReactiveProperty<bool>(World.Current.Watch(read), false).AddTo(disposables);

    protected static PlayerEntity BearerOf(AbilitySpec abilitySpec) => abilitySpec.Owner.Get<PlayerEntity>()!;
}

/// <summary>While the bearer gains health by himself.</summary>
public sealed class CharacterRegeneratingCondition : AbstractPerkEffectActiveCondition
{
    public override void Initialize(CompositeDisposable disposables, AbilitySpec abilitySpec) =>
        IsPerkEffectActive = BearerOf(abilitySpec).IsRegenerating;
}

/// <summary>While the bearer has a tag.</summary>
public sealed class CharacterTagCondition : AbstractPerkEffectActiveCondition
{
    [Stored]
    private GameplayTag effectActiveTag = null!;

    /// <summary>Asked in each frame: tags that come from the server raise no event.</summary>
    public override void Initialize(CompositeDisposable disposables, AbilitySpec abilitySpec)
    {
        var bearer = BearerOf(abilitySpec);
        IsPerkEffectActive = Watch(disposables, () => bearer.AbilitySystemCharacter.GrantedGameplayTags.Contains(effectActiveTag));
    }
}

/// <summary>While somebody else is as near as the bearer's bonus reaches.</summary>
public sealed class PerkWeaponBonusDistanceCondition : AbstractPerkEffectActiveCondition
{
    public override void Initialize(CompositeDisposable disposables, AbilitySpec abilitySpec)
    {
        var bearer = BearerOf(abilitySpec);
        IsPerkEffectActive = Watch(disposables, () => HasCharactersInRange(bearer));
    }

    private static bool HasCharactersInRange(PlayerEntity bearer)
    {
        var distance = bearer.GetAttributeValue(bearer.WeaponBonusDistanceTriggerAttribute);
        foreach (var other in ServiceLocator.Resolve<Game.Core.InstancesManager<PlayerEntity>>().Instances)
        {
            if (other != bearer && other.IsAlive.Value && Vector3.DistanceSquared(other.Position, bearer.Position) <= distance * distance)
                return true;
        }

        return false;
    }
}
