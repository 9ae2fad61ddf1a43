namespace Borvane.Engine;

/// <summary>Reads a parameter of a behaviour tree's node: the name of a variable, "$name", or a value.</summary>
internal sealed class ParameterReader(Type type, AssetTypes types) : ValueReader
{
    public override bool Read(AssetNode node, object? present, AssetFiller filler, out object? value)
    {
        var parameter = (Parameter)Activator.CreateInstance(type)!;
        value = parameter;
        if (node.IsText && node.Text.StartsWith('$'))
        {
            parameter.Variable = node.Text[1..];
            return true;
        }

        if (parameter.IsVariable)
            return filler.Fault(node, $"must be a name that begins with a dollar sign, such as \"$enemy\", not {node.Description}");

        if (!types.ReaderOf(parameter.ValueType).Read(node, null, filler, out var own))
            return false;

        parameter.Set(own!);
        return true;
    }
}
