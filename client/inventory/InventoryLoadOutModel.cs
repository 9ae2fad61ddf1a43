namespace Borvane.Client.Inventory;

/// <summary>Who wears what.</summary>
public sealed class InventoryLoadOutModel
{
    /// <summary>By the id of a gadget, that of the hero who has it.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyDictionary<string, string>?> GadgetEquippedCharacterLookup { get; } =
        new ReactiveProperty<IReadOnlyDictionary<string, string>?>();

    /// <summary>By a hero's id, those of his perks.</summary>
    public IReadOnlyReactiveProperty<IReadOnlyDictionary<string, IReadOnlyList<string>>?> PerkEquippedCharacterLookup { get; } =
        new ReactiveProperty<IReadOnlyDictionary<string, IReadOnlyList<string>>?>();
}
