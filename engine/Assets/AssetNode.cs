using System.Text;
using System.Text.Json;

namespace Borvane.Engine;

/// <summary>One value of a file, or one name of a field.</summary>
internal readonly record struct AssetNode(AssetFile File, int Index)
{
    public JsonTokenType Kind => File[Index].Kind;

    public bool IsNull => Kind == JsonTokenType.Null;

    public bool IsText => Kind is JsonTokenType.String or JsonTokenType.PropertyName;

    /// <summary>The text or number as it is written in the file, with escape sequences.</summary>
    public ReadOnlySpan<byte> Raw => File.Raw(Index);

    public string Text => Raw.Contains((byte)'\\') ? Unescape() : Encoding.UTF8.GetString(Raw);

    public int Line => File.LineOf(Index);

    /// <summary>The index of what follows this value.</summary>
    public int End => File[Index].End;

    /// <summary>The fields of an object.</summary>
    public IEnumerable<(AssetNode Name, AssetNode Value)> Members
    {
        get
        {
            for (var at = Index + 1; at < End; at = File[at + 1].End)
                yield return (new(File, at), new(File, at + 1));
        }
    }

    /// <summary>The values of a list.</summary>
    public IEnumerable<AssetNode> Elements
    {
        get
        {
            for (var at = Index + 1; at < End; at = File[at].End)
                yield return new(File, at);
        }
    }

    /// <summary>The value of a field, if this is an object that has it.</summary>
    public AssetNode? this[ReadOnlySpan<byte> name]
    {
        get
        {
            if (Kind != JsonTokenType.StartObject)
                return null;

            for (var at = Index + 1; at < End; at = File[at + 1].End)
            {
                if (File.Raw(at).SequenceEqual(name))
                    return new(File, at + 1);
            }

            return null;
        }
    }

    /// <summary>The value as errors describe it.</summary>
    public string Description => Kind switch
    {
        JsonTokenType.StartObject => "an object",
        JsonTokenType.StartArray => "a list",
        JsonTokenType.Null => "null",
        JsonTokenType.True => "true",
        JsonTokenType.False => "false",
        JsonTokenType.Number => Text,
        _ => $"'{Text}'",
    };

    /// <summary>The path from here to a value inside: "GameplayEffect.Modifiers[0].Multiplier".</summary>
    public string PathTo(int inner)
    {
        var path = new StringBuilder();
        var at = this;
        while (at.Index < inner && at.Step(inner, path) is { } next)
            at = next;

        return path.ToString();
    }

    /// <summary>The value at such a path, if there is one.</summary>
    public AssetNode? Locate(string path)
    {
        AssetNode? at = this;
        foreach (var step in path.Split(['.', '['], StringSplitOptions.RemoveEmptyEntries))
            at = step.EndsWith(']') ? at?.ElementAt(step[..^1]) : at?[Encoding.UTF8.GetBytes(step)];

        return at;
    }

    private AssetNode? ElementAt(string place) =>
        Kind == JsonTokenType.StartArray && int.TryParse(place, out var i) ? Elements.Cast<AssetNode?>().ElementAtOrDefault(i) : null;

    private AssetNode? Step(int inner, StringBuilder path)
    {
        if (Kind == JsonTokenType.StartArray)
        {
            var i = 0;
            foreach (var element in Elements)
            {
                if (inner < element.End)
                {
                    path.Append('[').Append(i).Append(']');
                    return element;
                }

                i++;
            }
        }
        else if (Kind == JsonTokenType.StartObject)
        {
            foreach (var (name, value) in Members)
            {
                if (inner < value.End)
                {
                    path.Append(path.Length > 0 ? "." : "").Append(name.Text);
                    return inner == name.Index ? null : value;
                }
            }
        }

        return null;
    }

    private string Unescape()
    {
        var reader = new Utf8JsonReader([(byte)'"', .. Raw, (byte)'"']);
        reader.Read();
        return reader.GetString()!;
    }
}
