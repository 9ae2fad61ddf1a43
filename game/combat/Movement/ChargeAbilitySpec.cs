using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>Charges through other characters until it hits a wall or its time is over.</summary>
public sealed class ChargeAbilitySpec : HittingAbilitySpec
{
    private readonly ChargeAbilityScriptableObject charge;

    public ChargeAbilitySpec(AbstractAbilityScriptableObject ability, AbilitySystemCharacter owner, float level, bool isActive)
        : base(ability, owner, level, isActive)
    {
        charge = (ChargeAbilityScriptableObject)ability;
        CharacterHitRadius = charge.CharacterHitRadius;
    }

    protected override bool StopOnCollisionCharacter => false;

    protected override void InitializeCollisionCheck()
    {
        base.InitializeCollisionCheck();
        PlayerEntity.Object.Layer = Layer.CharacterIgnoreCharacter;
    }

    protected override void CleanupCollisionCheck() => PlayerEntity.Object.Layer = Layer.Character;

    protected override void WeaponAbilityStop()
    {
        base.WeaponAbilityStop();
        PlayerEntity.WeaponManager.StopFire(PlayerEntity.IsServer);
    }

    protected override void Hurt(PlayerEntity target, bool isFoe)
    {
        if (!isFoe)
            return;

        Apply(charge.OnDamageGameplayEffects, target);
        Apply(charge.OnHitCharacterGameplayEffects, target);
    }
}
