using System.Reflection;

namespace Borvane.Engine;

/// <summary>The fields of a class that files set: public ones, public properties that can be set, and those marked [Stored].</summary>
internal sealed class StoredFields
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly Dictionary<string, StoredField> byName = [];

    public StoredFields(Type type, AssetTypes types)
    {
        // Goes through the base classes too, because a class does not show their private fields.
        for (var declaring = type; declaring is not null && declaring != typeof(DataAsset); declaring = declaring.BaseType)
        {
            foreach (var field in declaring.GetFields(Declared))
            {
                if (field.IsPublic || field.IsDefined(typeof(StoredAttribute)))
                    byName.TryAdd(field.Name, new(field, field.FieldType, types, field.GetValue, field.SetValue));
            }

            foreach (var property in declaring.GetProperties(Declared))
            {
                if (property.IsDefined(typeof(StoredAttribute)))
                {
                    // An automatic property: set its backing field, whatever the access of its setter.
                    var field = declaring.GetField($"<{property.Name}>k__BackingField", Declared)!;
                    byName.TryAdd(StoredName(property), new(property, property.PropertyType, types, field.GetValue, field.SetValue));
                }
                else if (property is { CanRead: true, SetMethod.IsPublic: true } && property.GetIndexParameters().Length == 0)
                    byName.TryAdd(property.Name, new(property, property.PropertyType, types, property.GetValue, property.SetValue));
            }
        }
    }

    private static string StoredName(PropertyInfo property) => char.ToLowerInvariant(property.Name[0]) + property.Name[1..];

    public IEnumerable<StoredField> All => byName.Values;

    public IEnumerable<string> Names => byName.Keys;

    public StoredField? Find(string name) => byName.GetValueOrDefault(name);
}

/// <summary>One field that files set.</summary>
internal sealed class StoredField(MemberInfo member, Type type, AssetTypes types, Func<object, object?> get, Action<object, object?> set)
{
    private ValueReader? reader;

    public MemberInfo Member => member;

    public string Name => member.Name;

    public Type Type => type;

    public RangeAttribute? Range { get; } = member.GetCustomAttribute<RangeAttribute>();

    // Created when a file first sets the field, because a class may have public fields that no file can hold.
    public ValueReader Reader => reader ??= types.ReaderOf(type);

    public object? Get(object owner) => get(owner);

    public void Set(object owner, object? value) => set(owner, value);
}
