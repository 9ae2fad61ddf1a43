using System.Reflection;

namespace Borvane.Game.Abilities;

/// <summary>The types of ability specs by their short class names, which are sent over the network.</summary>
public static class AbilitySpecTypeRepository
{
    private static readonly Dictionary<string, Type> NAME_TO_TYPE = typeof(AbilitySpec).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(AbilitySpec)))
        .ToDictionary(type => type.Name);

    /// <summary>All names in a fixed order, to compare the content of client and server.</summary>
    public static IEnumerable<string> Names => NAME_TO_TYPE.Keys.Order(StringComparer.Ordinal);

    public static Type? GetAbilitySpecType(string name) => NAME_TO_TYPE.GetValueOrDefault(name);

    /// <summary>Creates a spec that was received. Throws for a type that is never sent.</summary>
    internal static AbilitySpec Make(Type? kind, AbstractAbilityScriptableObject ability, AbilitySystemCharacter? owner, float level, bool isActive)
    {
        var make = kind?.GetConstructor(
            BindingFlags.Instance | BindingFlags.Public,
            [typeof(AbstractAbilityScriptableObject), typeof(AbilitySystemCharacter), typeof(float), typeof(bool)])
            ?? throw new MissingMethodException("an ability of this type can't be sent");
        return (AbilitySpec)make.Invoke(BindingFlags.DoNotWrapExceptions, null, [ability, owner, level, isActive], null);
    }
}
