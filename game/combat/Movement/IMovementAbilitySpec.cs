namespace Borvane.Game.Combat;

/// <summary>What characters ask of an ability that moves them.</summary>
public interface IMovementAbilitySpec
{
    /// <summary>While it runs its owner is not corrected.</summary>
    bool ShouldDisableReconciliationWhenActive { get; }

    /// <summary>Without aiming it goes where its user looks, not where its user walks.</summary>
    bool AlwaysUseAimDirection { get; }

    /// <summary>True from the first move of a series to the series' end.</summary>
    IReadOnlyReactiveProperty<bool> FirstCharge { get; }
}
