using System.Diagnostics.CodeAnalysis;

namespace Borvane.Engine;

/// <summary>A world's assets: one object for each, created at the first request, with everything that it refers to.</summary>
public sealed class AssetStore(AssetCatalogue catalogue, IReadOnlyList<Template> templates, SoundLibrary sounds, Action<Action> post)
{
    private readonly Dictionary<Type, object> lists = [];
    private AssetFiller? filler;

    private AssetFiller Filler => filler ??= new(catalogue, templates, sounds);

    /// <summary>The asset of an id that is a <typeparamref name="T"/>.</summary>
    public T Get<T>(string id)
        where T : class
    {
        if (catalogue.Find(id, typeof(T), out var trouble) is not { } entry)
            throw new KeyNotFoundException($"The program asks for {trouble ?? $"'{id}', which is in a file that can't be read"}");

        return Make<T>(entry);
    }

    public bool TryGet<T>(string id, [NotNullWhen(true)] out T? asset)
        where T : class
    {
        asset = catalogue.Find(id, typeof(T), out _) is { } entry ? Make<T>(entry) : null;
        return asset is not null;
    }

    /// <summary>All assets of a type, by id: in the same order on every machine.</summary>
    public IReadOnlyList<T> All<T>()
        where T : class
    {
        if (!lists.TryGetValue(typeof(T), out var list))
            lists[typeof(T)] = list = MakeAll<T>(catalogue.EntriesOf(typeof(T)));

        return (IReadOnlyList<T>)list;
    }

    /// <summary>All assets of a type that have a label.</summary>
    public IReadOnlyList<T> All<T>(string label)
        where T : class =>
        MakeAll<T>(catalogue.EntriesOf(typeof(T)).Where(entry => entry.HasLabel(label)));

    /// <summary>A text under content/texts/ by its path without extension: "Profile/profile".</summary>
    public string Text(string path) => catalogue.ReadText(path)
        ?? throw new FileNotFoundException($"There is no text content/texts/{path}.txt or .json.");

    /// <summary>Starts to load an asset, which is ready in the next frame.</summary>
    public AsyncOperation<T> Load<T>(string id)
        where T : class =>
        Begin(() => Get<T>(id));

    /// <summary>Starts to load all assets of a type that have a label, and calls <paramref name="each"/> for every one.</summary>
    public AsyncOperation<IReadOnlyList<T>> LoadAll<T>(string label, Action<T>? each = null)
        where T : class =>
        Begin(() =>
        {
            var assets = All<T>(label);
            foreach (var asset in assets)
                each?.Invoke(asset);

            return assets;
        });

    /// <summary>Starts to load a template by its name.</summary>
    public AsyncOperation<Template> LoadTemplate(string name) =>
        Begin(() => Filler.FindTemplate(name) ?? throw new KeyNotFoundException($"The program has no template '{name}'."));

    /// <summary>Starts to load every template that matches all keys. A key is the template's name or one of its labels.</summary>
    public AsyncOperation<IReadOnlyList<Template>> LoadTemplates(IReadOnlyList<string> keys) =>
        Begin<IReadOnlyList<Template>>(() =>
        {
            var found = templates.Where(template => keys.All(key => key == template.Name || template.Labels.Contains(key))).ToArray();
            return found.Length > 0 ? found : throw new KeyNotFoundException($"The program has no template that matches all of '{string.Join("', '", keys)}'.");
        });

    public bool HasTemplate(string name) => Filler.FindTemplate(name) is not null;

    /// <summary>Creates every asset and returns all faults by file.</summary>
    internal IReadOnlyList<ContentFault> Check() => catalogue.Check(Filler);

    internal IEnumerable<StoredValue> ValuesOf(DataAsset asset) => StoredValue.Of(asset, catalogue.Types);

    private AsyncOperation<T> Begin<T>(Func<T> load)
    {
        var operation = new AsyncOperation<T>();
        post(() =>
        {
            T result;
            try
            {
                result = load();
            }
            catch (Exception error)
            {
                operation.Fail(error);
                return;
            }

            operation.Succeed(result);
        });
        return operation;
    }

    private T[] MakeAll<T>(IEnumerable<AssetEntry> entries)
    {
        var assets = entries.Select(Filler.Make).ToArray();
        Finish();
        return [.. assets.Cast<T>()];
    }

    private T Make<T>(AssetEntry entry)
        where T : class
    {
        var asset = Filler.Make(entry);
        Finish();
        return (T)(object)asset!;
    }

    private void Finish()
    {
        Filler.Finish();
        // Throws at every request after a fault, so that no incomplete asset is ever used.
        if (Filler.Faults.Count > 0)
            throw new ContentException([.. Filler.Faults]);
    }
}
