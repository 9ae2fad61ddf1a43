using System.Reflection;

namespace Borvane.Engine;

/// <summary>Reads values of one type from a file.</summary>
internal abstract class ValueReader
{
    private static readonly Dictionary<Type, Func<ValueReader>> Simple = new()
    {
        [typeof(bool)] = () => new SimpleReader("true or false", PlainValues.ReadBool),
        [typeof(string)] = () => new SimpleReader("a text", PlainValues.ReadText),
        [typeof(sbyte)] = () => new NumberReader<sbyte>(),
        [typeof(byte)] = () => new NumberReader<byte>(),
        [typeof(short)] = () => new NumberReader<short>(),
        [typeof(ushort)] = () => new NumberReader<ushort>(),
        [typeof(int)] = () => new NumberReader<int>(),
        [typeof(uint)] = () => new NumberReader<uint>(),
        [typeof(long)] = () => new NumberReader<long>(),
        [typeof(ulong)] = () => new NumberReader<ulong>(),
        [typeof(float)] = () => new NumberReader<float>(),
        [typeof(double)] = () => new NumberReader<double>(),
        [typeof(Vector2)] = () => new SimpleReader("two numbers: [x, y]", PlainValues.ReadVector2),
        [typeof(Vector3)] = () => new SimpleReader("three numbers: [x, y, z]", PlainValues.ReadVector3),
        [typeof(Vector4)] = () => new SimpleReader("four numbers: [x, y, z, w]", PlainValues.ReadVector4),
        [typeof(Quaternion)] = () => new SimpleReader("three angles in degrees, [x, y, z], or a quaternion, [x, y, z, w]", PlainValues.ReadRotation),
        [typeof(Color)] = () => new SimpleReader("a colour: \"#RRGGBB\" or \"#RRGGBBAA\"", PlainValues.ReadColor),
        [typeof(AnimationCurve)] = () => new SimpleReader("a curve: a list of [time, value] with increasing times", PlainValues.ReadCurve),
        [typeof(Template)] = () => new NameReader("template", (filler, name) => filler.FindTemplate(name), filler => filler.TemplateNames),
        [typeof(AudioClip)] = () => new NameReader(
            "sound", (filler, name) => filler.Sounds.Find(name), filler => filler.Sounds.Clips.Select(clip => clip.Name)),
    };

    /// <summary>
    /// Reads a value. <paramref name="present"/> is the current value of the field: of a record, only the fields that the file
    /// names are changed. False when the value does not fit, which is reported here.
    /// </summary>
    public abstract bool Read(AssetNode node, object? present, AssetFiller filler, out object? value);

    public static ValueReader For(Type type, AssetTypes types)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return new NullableReader(types.ReaderOf(inner));

        if (Simple.TryGetValue(type, out var make))
            return make();

        if (type.IsAssignableTo(typeof(AssetReference)))
            return new AssetReferenceReader(type);

        if (type.IsAssignableTo(typeof(Parameter)))
            return new ParameterReader(type, types);

        if (type.IsEnum)
            return new EnumReader(type);

        return (ValueReader?)ListReader.TryMake(type, types) ?? (ValueReader?)DictionaryReader.TryMake(type, types) ?? new ObjectReader(type, types);
    }
}

/// <summary>Reads a value that may be null.</summary>
internal sealed class NullableReader(ValueReader inner) : ValueReader
{
    public override bool Read(AssetNode node, object? present, AssetFiller filler, out object? value)
    {
        value = null;
        return node.IsNull || inner.Read(node, present, filler, out value);
    }
}

/// <summary>Reads the name of something that the program has, such as a template.</summary>
internal sealed class NameReader(string kind, Func<AssetFiller, string, object?> find, Func<AssetFiller, IEnumerable<string>> names) : ValueReader
{
    public override bool Read(AssetNode node, object? present, AssetFiller filler, out object? value)
    {
        value = null;
        if (node.IsNull)
            return true;

        if (!node.IsText)
            return filler.Fault(node, $"must be the name of a {kind}, not {node.Description}");

        var name = node.Text;
        value = find(filler, name);
        return value is not null
            || filler.Fault(node, $"names the {kind} '{name}', which the program does not have{NearMiss.Suggest(name, names(filler), "correct the name")}");
    }
}

/// <summary>Reads the name of a template that is loaded later.</summary>
internal sealed class AssetReferenceReader(Type type) : ValueReader
{
    private readonly ConstructorInfo make = type.GetConstructors()
        .First(made => made.GetParameters() is [{ ParameterType: var first }, ..] && first == typeof(string));

    public override bool Read(AssetNode node, object? present, AssetFiller filler, out object? value)
    {
        value = null;
        if (node.IsNull)
            return true;

        if (!node.IsText)
            return filler.Fault(node, $"must be the name of a template, not {node.Description}");

        value = make.Invoke([node.Text, .. make.GetParameters().Skip(1).Select(parameter => parameter.DefaultValue)]);
        return true;
    }
}
