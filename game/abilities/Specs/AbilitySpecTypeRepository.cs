using System.Reflection;

namespace Borvane.Game.Abilities;

/// <summary>The kinds of ability specs by the short class name under which they travel.</summary>
public static class AbilitySpecTypeRepository
{
    private static readonly Dictionary<string, Type> NameToType = typeof(AbilitySpec).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(AbilitySpec)))
        .ToDictionary(type => type.Name);

    /// <summary>All names in a fixed order, for the comparison of contents.</summary>
    public static IEnumerable<string> Names => NameToType.Keys.Order(StringComparer.Ordinal);

    public static Type? GetAbilitySpecType(string name) => NameToType.GetValueOrDefault(name);

    /// <summary>A new spec of a kind; none when the kind can't be made from the wire.</summary>
    internal static AbilitySpec? Make(Type kind, AbstractAbilityScriptableObject ability, AbilitySystemCharacter? owner, float level, bool isActive) =>
        kind.GetConstructor(
            BindingFlags.Instance | BindingFlags.Public,
            [typeof(AbstractAbilityScriptableObject), typeof(AbilitySystemCharacter), typeof(float), typeof(bool)])
            ?.Invoke([ability, owner, level, isActive]) as AbilitySpec;
}
