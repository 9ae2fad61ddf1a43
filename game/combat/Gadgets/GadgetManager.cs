using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>The gadget that a character carries. Characters carry none yet: there is nothing to wind up, throw or reload.</summary>
public sealed class GadgetManager : NetworkComponent
{
    private readonly ReactiveProperty<GadgetAbilityScriptableObject?> gadgetAbility = new(null);

    public IReadOnlyReactiveProperty<GadgetAbilityScriptableObject?> GadgetAbility => gadgetAbility;

    public GadgetAbilityScriptableObject? CurrentGadgetAbility => gadgetAbility.Value;

    public bool IsGadgetAbilityWindingUp => false;

    public bool IsGadgetAbilityActive => false;

    public AbilitySpec? GadgetAbilitySpec { get; private set; }

    public uint LastPredictedFiringTick { get; private set; }

    public void InitializeLoadOut(string gadgetAssetId, string gadgetItemId, IItemRepository items, IAbilityRepository abilities)
    {
    }

    public void Fire(bool asServer)
    {
    }

    public void WindUp(bool asServer)
    {
    }

    public void StopFire(bool asServer)
    {
    }

    public void CancelFire(bool asServer)
    {
    }

    public void Reload(bool asServer)
    {
    }
}
