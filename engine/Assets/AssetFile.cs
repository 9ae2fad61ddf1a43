using System.Text.Json;
using System.Text.Unicode;

namespace Borvane.Engine;

/// <summary>A parsed JSON file: its values in the order of the file.</summary>
internal sealed class AssetFile
{
    private static readonly JsonReaderOptions Lenient = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    private readonly byte[] text;
    private readonly Token[] tokens;

    private AssetFile(string path, byte[] text, Token[] tokens)
    {
        Path = path;
        this.text = text;
        this.tokens = tokens;
    }

    /// <summary>The path as errors show it: "content/weapons/rifle.json".</summary>
    public string Path { get; }

    /// <summary>The objects with a "type", outer ones first.</summary>
    public List<int> Typed { get; } = [];

    /// <summary>Names that occur a second time in their object.</summary>
    public List<int> Repeated { get; } = [];

    /// <summary>The assets of this file, in its order.</summary>
    public List<AssetEntry> Entries { get; } = [];

    public AssetNode Root => new(this, 0);

    /// <summary>The asset that begins at a value, if one does.</summary>
    public AssetEntry? EntryAt(int index) => OwnerOf(index) is { } owner && owner.Node.Index == index ? owner : null;

    /// <summary>The innermost asset that a value belongs to.</summary>
    public AssetEntry? OwnerOf(int index)
    {
        var (from, to) = (0, Entries.Count);
        while (from < to)
        {
            var middle = (from + to) / 2;
            (from, to) = Entries[middle].Node.Index <= index ? (middle + 1, to) : (from, middle);
        }

        // The last asset that begins before the value may have ended already: then the value belongs to an outer one.
        for (var i = from - 1; i >= 0; i--)
        {
            if (index < Entries[i].Node.End)
                return Entries[i];
        }

        return null;
    }

    public static AssetFile Parse(string path, byte[] text)
    {
        // Skips the byte order mark that some editors write.
        if (text is [0xEF, 0xBB, 0xBF, ..])
            text = text[3..];

        if (!Utf8.IsValid(text))
            throw new ContentException(new ContentFault("the file is not UTF-8 text: save it as UTF-8", path, 1));

        try
        {
            return Read(path, text);
        }
        catch (JsonException error)
        {
            var what = error.Message.Split(" LineNumber:")[0].TrimEnd('.');
            throw new ContentException(new ContentFault($"the file is damaged: {what}", path, (int)(error.LineNumber ?? 0) + 1));
        }
    }

    public Token this[int index] => tokens[index];

    public ReadOnlySpan<byte> Raw(int index) => text.AsSpan(tokens[index].Start, tokens[index].Length);

    public int LineOf(int index) => text.AsSpan(0, tokens[index].Start).Count((byte)'\n') + 1;

    private static AssetFile Read(string path, byte[] text)
    {
        var tokens = new List<Token>(text.Length / 12 + 4);
        var open = new Stack<int>();
        var reader = new Utf8JsonReader(text, Lenient);
        while (reader.Read())
        {
            var kind = reader.TokenType;
            if (kind is JsonTokenType.EndObject or JsonTokenType.EndArray)
            {
                var start = open.Pop();
                tokens[start] = tokens[start] with { End = tokens.Count };
                continue;
            }

            if (kind is JsonTokenType.StartObject or JsonTokenType.StartArray)
                open.Push(tokens.Count);

            var quote = kind is JsonTokenType.String or JsonTokenType.PropertyName ? 1 : 0;
            tokens.Add(new(kind, (int)reader.TokenStartIndex + quote, reader.ValueSpan.Length, tokens.Count + 1));
        }

        var file = new AssetFile(path, text, [.. tokens]);
        file.LookThrough();
        return file;
    }

    private void LookThrough()
    {
        for (var i = 0; i < tokens.Length; i++)
        {
            if (tokens[i].Kind != JsonTokenType.StartObject)
                continue;

            for (var name = i + 1; name < tokens[i].End; name = tokens[name + 1].End)
            {
                if (Raw(name).SequenceEqual("type"u8))
                    Typed.Add(i);

                for (var earlier = i + 1; earlier < name; earlier = tokens[earlier + 1].End)
                {
                    if (Raw(earlier).SequenceEqual(Raw(name)))
                        Repeated.Add(name);
                }
            }
        }
    }

    /// <summary>One value or name. <paramref name="End"/> is the index of the first token after it and its content.</summary>
    public readonly record struct Token(JsonTokenType Kind, int Start, int Length, int End);
}
