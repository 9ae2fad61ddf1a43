namespace Borvane.Game.Combat;

/// <summary>An ability that moves its character.</summary>
public interface IMovementAbilitySpec
{
    /// <summary>Whether the owner's position isn't reconciled with the server's while the ability runs.</summary>
    bool ShouldDisableReconciliationWhenActive { get; }

    /// <summary>Whether a move that isn't aimed goes where its user looks, not where its user walks.</summary>
    bool AlwaysUseAimDirection { get; }

    /// <summary>True from the first move of a series until the next move begins or the series ends.</summary>
    IReadOnlyReactiveProperty<bool> FirstCharge { get; }
}
