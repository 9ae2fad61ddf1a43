using System.Text;
using System.Text.Json;

namespace Borvane.Engine;

/// <summary>All files under content/, parsed once a process. Worlds make their own objects from it, on any thread.</summary>
public sealed class AssetCatalogue
{
    private readonly List<AssetEntry> entries = [];
    private readonly Dictionary<string, AssetEntry> byId = [];
    private readonly List<ContentFault> faults = [];
    private readonly List<byte[]> damaged = [];
    private readonly HashSet<string> refused = [];
    private readonly Dictionary<string, ContentFile> texts = [];

    public AssetCatalogue(AssetTypes types, params IEnumerable<ContentFile> files)
    {
        Types = types;
        foreach (var file in files.OrderBy(file => file.Path, StringComparer.Ordinal))
        {
            if (file.IsText && !texts.TryAdd(file.TextPath, file))
                faults.Add(new($"the text '{file.TextPath}' exists twice, as .txt and as .json: delete one of them", file.ShownPath, 1));
            else if (file.IsAsset && Parse(file) is { } parsed)
                AddAssets(parsed);
        }
    }

    /// <summary>No content, for worlds that need none.</summary>
    public static AssetCatalogue Empty { get; } = new(new AssetTypes());

    /// <summary>The number of bytes that were read.</summary>
    public long Bytes { get; private set; }

    internal AssetTypes Types { get; }

    internal IReadOnlyList<AssetEntry> Entries => entries;

    /// <summary>Creates every asset once, outside of all worlds, and returns the faults by file. Any thread may call this.</summary>
    public IReadOnlyList<ContentFault> Check(IReadOnlyList<Template> templates) => Check(new AssetFiller(this, templates, SoundLibrary.None));

    internal IReadOnlyList<ContentFault> Check(AssetFiller filler)
    {
        foreach (var entry in entries)
            filler.Make(entry);

        filler.Finish();
        return [.. faults.Concat(filler.Faults).OrderBy(fault => fault.File, StringComparer.Ordinal).ThenBy(fault => fault.Line)];
    }

    /// <summary>A text under content/texts/ by its path without extension: "Profile/profile".</summary>
    internal string? ReadText(string path) => texts.TryGetValue(path, out var file) ? Encoding.UTF8.GetString(file.Read()).TrimStart('\uFEFF') : null;

    /// <summary>
    /// Finds the asset of an id that is of the wanted class. If there isn't exactly one, <paramref name="trouble"/> says why,
    /// unless that is reported already.
    /// </summary>
    internal AssetEntry? Find(string id, Type wanted, out string? trouble)
    {
        AssetEntry? found = null;
        trouble = null;
        var first = byId.GetValueOrDefault(id);
        for (var entry = first; entry is not null; entry = entry.Next)
        {
            if (!entry.Type.IsAssignableTo(wanted))
                continue;

            if (found is not null)
            {
                trouble = $"'{id}', which is a {found.Type.Name} as well as a {entry.Type.Name}: give one of them another id";
                return null;
            }

            found = entry;
        }

        if (found is not null)
            return found;

        if (first is not null)
            trouble = $"'{id}', which is a {first.Type.Name}, not a {wanted.Name}";
        else if (!IsReportedAlready(id))
            trouble = $"'{id}', but no file defines a {wanted.Name} with that id"
                + NearMiss.Suggest(id, EntriesOf(wanted).Select(entry => entry.Id), "add it or name another");

        return null;
    }

    /// <summary>All assets of a class, in an order that is the same on every machine.</summary>
    internal IEnumerable<AssetEntry> EntriesOf(Type wanted) => entries
        .Where(entry => entry.Type.IsAssignableTo(wanted))
        .OrderBy(entry => entry.Id, StringComparer.Ordinal)
        .ThenBy(entry => entry.Type.Name, StringComparer.Ordinal);

    /// <summary>Finds where a field is set: in the asset itself, or in one from which it inherits by "like".</summary>
    internal AssetNode Locate(AssetEntry asset, string path)
    {
        for (var entry = asset; entry is not null; entry = entry.Node["like"u8] is { } like ? Find(like.Text, entry.Type, out _) : null)
        {
            if (entry.Node.Locate(path) is { } node)
                return node;
        }

        // For a field that no file sets, take the record around it.
        var end = path.LastIndexOfAny(['.', '[']);
        return end < 0 ? asset.Node : Locate(asset, path[..end]);
    }

    internal static ContentFault FaultAt(AssetNode node, string text)
    {
        var owner = node.File.OwnerOf(node.Index);
        var path = owner?.Node.PathTo(node.Index);
        var place = owner is null ? "" : path is "" ? $"{owner} " : $"{owner}: {path} ";
        return new(place + text, node.File.Path, node.Line);
    }

    /// <summary>Whether an asset is missing only because its type is unknown or its file can't be read.</summary>
    private bool IsReportedAlready(string id)
    {
        if (refused.Contains(id))
            return true;

        var quoted = Encoding.UTF8.GetBytes($"\"{id}\"");
        return damaged.Exists(file => file.AsSpan().IndexOf(quoted) >= 0);
    }

    private AssetFile? Parse(ContentFile file)
    {
        byte[] text = [];
        try
        {
            text = file.Read();
            Bytes += text.Length;
            return AssetFile.Parse(file.ShownPath, text);
        }
        catch (ContentException error)
        {
            faults.AddRange(error.Faults);
            damaged.Add(text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            faults.Add(new($"the file can't be read: {error.Message}", file.ShownPath, 1));
        }

        return null;
    }

    private void AddAssets(AssetFile file)
    {
        var root = file.Root;
        var outermost = root.Kind == JsonTokenType.StartArray ? root.Elements.ToArray() : [root];
        foreach (var node in outermost)
        {
            if (node["type"u8] is null)
                faults.Add(FaultAt(node, "an asset is an object with a \"type\" and an \"id\": { \"type\": \"GameplayTag\", \"id\": \"tag_dead\" }"));
        }

        var isOutermost = outermost.Select(node => node.Index).ToHashSet();
        foreach (var index in file.Typed)
            AddAsset(new AssetNode(file, index), isOutermost.Contains(index));

        foreach (var index in file.Repeated)
            faults.Add(FaultAt(new AssetNode(file, index), "is given twice: delete one of them"));
    }

    private void AddAsset(AssetNode node, bool isOutermost)
    {
        var name = node["type"u8]!.Value;
        if (!name.IsText || Types.Find(name.Text, typeof(DataAsset)) is not { } type)
        {
            if (node["id"u8] is { IsText: true } unknown)
                refused.Add(unknown.Text);

            // Inside an asset it may be the type of a record, which is checked when the field is read.
            if (isOutermost)
            {
                var advice = NearMiss.Suggest(name.Text, Types.NamesOf(typeof(DataAsset)), "correct the name or write the class");
                faults.Add(FaultAt(name, $"'{name.Text}' is not a type of asset{advice}"));
            }

            return;
        }

        var id = node["id"u8];
        if (id is { IsText: false } or { Raw.Length: 0 } || (id is null && isOutermost))
        {
            faults.Add(new($"this {type.Name} needs an \"id\": a text that no other asset has", node.File.Path, (id ?? node).Line));
            return;
        }

        var entry = new AssetEntry(entries.Count, id?.Text ?? NameOfPlace(node), type, node);
        entries.Add(entry);
        node.File.Entries.Add(entry);
        if (byId.TryAdd(entry.Id, entry))
            return;

        for (var other = byId[entry.Id]; ; other = other.Next)
        {
            if (other.Kind == entry.Kind)
            {
                faults.Add(new($"the id '{entry}' is already used in {other.Node.File.Path}:{other.Node.Line}: change one of them", node.File.Path, node.Line));
                return;
            }

            if (other.Next is null)
            {
                other.Next = entry;
                return;
            }
        }
    }

    /// <summary>An asset that is defined inside another one and has no id is named after its place.</summary>
    private static string NameOfPlace(AssetNode node)
    {
        var owner = node.File.OwnerOf(node.Index);
        return $"{owner}.{(owner?.Node ?? node.File.Root).PathTo(node.Index)}";
    }
}
