using System.Collections;
using System.Reflection;

namespace Borvane.Engine;

/// <summary>
/// Creates the objects of one store. An asset that is referred to is created at once and filled later, so assets may refer to
/// each other in cycles and chains of any length. In a world without any templates, every name of a template is valid.
/// </summary>
internal sealed class AssetFiller(AssetCatalogue catalogue, IReadOnlyList<Template> templates, SoundLibrary sounds)
{
    private readonly DataAsset?[] made = new DataAsset?[catalogue.Entries.Count];
    private readonly Queue<AssetEntry> unfilled = new();
    private readonly List<Pair> pairs = [];
    private readonly Dictionary<string, Template> templatesByName = templates.ToDictionary(template => template.Name);

    public SoundLibrary Sounds => sounds;

    /// <summary>The faults that were found, without duplicates.</summary>
    public HashSet<ContentFault> Faults { get; } = [];

    /// <summary>Returns an asset's object. It and all that it refers to are complete after <see cref="Finish"/>.</summary>
    public DataAsset? Make(AssetEntry entry)
    {
        if (made[entry.Number] is { } present)
            return present;

        if (!TryMake(entry.Type, entry.Node, out var fresh))
            return null;

        var asset = (DataAsset)fresh!;
        asset.Entry = entry;
        made[entry.Number] = asset;
        unfilled.Enqueue(entry);
        return asset;
    }

    public void Finish()
    {
        while (unfilled.TryDequeue(out var entry))
            FillAsset(made[entry.Number]!, entry);

        // The hash of a key may depend on its fields, so dictionaries are filled when all assets are complete.
        foreach (var (dictionary, key, value, node) in pairs)
        {
            if (dictionary.Contains(key))
                Fault(node, "is given twice: delete one of them");
            else
                dictionary.Add(key, value);
        }

        pairs.Clear();
    }

    public void Fill(object target, AssetNode node, bool isAsset = false)
    {
        var fields = catalogue.Types.FieldsOf(target.GetType());
        foreach (var (name, value) in node.Members)
        {
            var text = name.Text;
            if (isAsset && AssetEntry.IsReserved(text))
                continue;

            if (fields.Find(text) is not { } field)
            {
                if (isAsset || text != "type")
                    Fault(name, $"is not a field of {target.GetType().Name}{NearMiss.Suggest(text, fields.Names, $"it has {string.Join(", ", fields.Names)}")}");
            }
            else if (field.Reader.Read(value, field.Get(target), this, out var read))
            {
                if (field.Range is { } range && !range.Allows(read))
                    Fault(value, $"must lie between {range.Lowest} and {range.Highest}");

                try
                {
                    field.Set(target, read);
                }
                catch (TargetInvocationException error)
                {
                    Fault(value, $"is invalid: {error.InnerException!.Message}");
                }
            }
        }
    }

    public bool TryMake(Type type, AssetNode node, out object? fresh)
    {
        try
        {
            fresh = Activator.CreateInstance(type, nonPublic: true)!;
            return true;
        }
        catch (MissingMethodException)
        {
            fresh = null;
            return Fault(node, $"can't be created: {type.Name} needs a constructor without parameters");
        }
        catch (TargetInvocationException error)
        {
            fresh = null;
            return Fault(node, $"can't be created: {type.Name} failed with {error.InnerException!.Message}");
        }
    }

    public bool Fault(AssetNode node, string text)
    {
        Faults.Add(AssetCatalogue.FaultAt(node, text));
        return false;
    }

    public IEnumerable<string> TemplateNames => templatesByName.Keys;

    public Template? FindTemplate(string name)
    {
        if (!templatesByName.TryGetValue(name, out var template) && templates.Count == 0)
            templatesByName[name] = template = new Template(name, _ => { });

        return template;
    }

    public DataAsset? Refer(AssetNode id, Type wanted)
    {
        var entry = catalogue.Find(id.Text, wanted, out var trouble);
        if (entry is not null)
            return Make(entry);

        if (trouble is not null)
            Fault(id, $"names {trouble}");

        return null;
    }

    /// <summary>All assets of a type, or only those with a label.</summary>
    public IEnumerable<DataAsset> ReferToAll(Type wanted, string label) =>
        catalogue.EntriesOf(wanted).Where(entry => label == "" || entry.HasLabel(label)).Select(Make).OfType<DataAsset>();

    /// <summary>Returns the asset that is defined at this place. False when there is none; null after a fault.</summary>
    public bool TryDefine(AssetNode node, Type wanted, out object? asset)
    {
        asset = null;
        if (node.File.EntryAt(node.Index) is not { } entry)
            return false;

        if (entry.Type.IsAssignableTo(wanted))
            asset = Make(entry);
        else
            Fault(node, $"is a {entry.Type.Name}, but a {wanted.Name} is needed here");

        return true;
    }

    public void AddLater(IDictionary dictionary, object key, object? value, AssetNode node) => pairs.Add(new(dictionary, key, value, node));

    private void FillAsset(DataAsset asset, AssetEntry entry)
    {
        // A class may have fields for its own id and name. They get the asset's id, unless its file sets them.
        var fields = catalogue.Types.FieldsOf(entry.Type);
        foreach (var own in (ReadOnlySpan<string>)["id", "Name"])
        {
            if (fields.Find(own) is { } field && field.Type == typeof(string))
                field.Set(asset, entry.Id);
        }

        // In a file, "id" always names the asset itself. So a field "id" that holds another asset gets the one with the same id.
        if (fields.Find("id") is { Type: var named } shared && named.IsAssignableTo(typeof(DataAsset)) && entry.Node["id"u8] is { } id)
            shared.Set(asset, Refer(id, named));

        foreach (var definition in ChainOf(entry))
            Fill(asset, definition.Node, isAsset: true);
    }

    /// <summary>An asset and those from which it inherits by "like", the most general one first.</summary>
    private Stack<AssetEntry> ChainOf(AssetEntry entry)
    {
        var chain = new Stack<AssetEntry>();
        for (var at = entry; at is not null; at = LikeOf(at))
        {
            if (chain.Contains(at))
            {
                // Each asset of the cycle gets here; only the one with the first id reports it.
                if (at == entry && chain.All(other => string.CompareOrdinal(entry.Id, other.Id) <= 0))
                    Fault(entry.Node["like"u8]!.Value, $"forms a cycle: {string.Join(", ", chain.Reverse())}, {entry}. Remove 'like' from one of them");

                break;
            }

            chain.Push(at);
        }

        return chain;
    }

    private AssetEntry? LikeOf(AssetEntry entry)
    {
        if (entry.Node["like"u8] is not { } like)
            return null;

        if (!like.IsText)
        {
            Fault(like, $"must be the id of another {entry.Type.Name}, not {like.Description}");
            return null;
        }

        var found = catalogue.Find(like.Text, entry.Type, out var trouble);
        if (found?.Type == entry.Type)
            return found;

        if (found is not null)
            trouble = $"'{found}', which is a {found.Type.Name}: an asset can only be like one of its own type";

        if (trouble is not null)
            Fault(like, $"names {trouble}");

        return null;
    }

    private readonly record struct Pair(IDictionary Dictionary, object Key, object? Value, AssetNode Node);
}
