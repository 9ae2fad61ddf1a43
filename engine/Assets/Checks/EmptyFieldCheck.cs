using System.Reflection;

namespace Borvane.Engine;

/// <summary>Checks that no field is null which its class declares as non-nullable.</summary>
public sealed class EmptyFieldCheck : IContentCheck
{
    private readonly NullabilityInfoContext nullability = new();
    private readonly Dictionary<MemberInfo, bool> mayBeEmpty = [];

    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var asset in assets.All<DataAsset>())
        {
            foreach (var (path, field, value) in assets.ValuesOf(asset))
            {
                if (value is null && !MayBeEmpty(field.Member))
                    report.Error(asset, path, "is empty, but the program needs it: give it a value");
            }
        }
    }

    // Cached, because reading a declaration is slow, and a few hundred fields are null thousands of times.
    private bool MayBeEmpty(MemberInfo member)
    {
        if (!mayBeEmpty.TryGetValue(member, out var may))
            mayBeEmpty[member] = may = IsDeclaredOptional(member);

        return may;
    }

    private bool IsDeclaredOptional(MemberInfo member) => member switch
    {
        FieldInfo field => nullability.Create(field).ReadState != NullabilityState.NotNull,
        PropertyInfo property => nullability.Create(property).ReadState != NullabilityState.NotNull,
        _ => true,
    };
}
