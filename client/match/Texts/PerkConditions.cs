using Borvane.Game.Abilities;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Texts;

/// <summary>
/// Tells the HUD when a perk has an effect for its character. All perks that refer to one asset share it, and it watches the
/// character that it was given last.
/// </summary>
public abstract class AbstractPerkEffectActiveCondition : DataAsset
{
    private static readonly ReactiveProperty<bool> Never = new();

    public IReadOnlyReactiveProperty<bool> IsPerkEffectActive { get; protected set; } = Never;

    /// <summary>Watches the character that has the perk, until the group is disposed.</summary>
    public abstract void Initialize(CompositeDisposable disposables, AbilitySpec abilitySpec);

    protected static IReadOnlyReactiveProperty<bool> Watch(CompositeDisposable disposables, Func<bool> read) =>
        new ReactiveProperty<bool>(World.Current.Watch(read), false).AddTo(disposables);

    protected static PlayerEntity BearerOf(AbilitySpec abilitySpec) => abilitySpec.Owner.Get<PlayerEntity>()!;
}

/// <summary>While the character regenerates health.</summary>
public sealed class CharacterRegeneratingCondition : AbstractPerkEffectActiveCondition
{
    public override void Initialize(CompositeDisposable disposables, AbilitySpec abilitySpec) =>
        IsPerkEffectActive = BearerOf(abilitySpec).IsRegenerating;
}

/// <summary>While the character has a tag.</summary>
public sealed class CharacterTagCondition : AbstractPerkEffectActiveCondition
{
    [Stored]
    private GameplayTag effectActiveTag = null!;

    /// <summary>Checks in each frame, because tags from the server raise no event.</summary>
    public override void Initialize(CompositeDisposable disposables, AbilitySpec abilitySpec)
    {
        var bearer = BearerOf(abilitySpec);
        IsPerkEffectActive = Watch(disposables, () => bearer.AbilitySystemCharacter.GrantedGameplayTags.Contains(effectActiveTag));
    }
}

/// <summary>While another character is within the range of the weapon bonus.</summary>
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
