using System.Collections.Concurrent;

namespace Borvane.Client.Ui.Pictures;

/// <summary>A cache of pictures. They never change, so all worlds share them.</summary>
internal sealed class PictureStore<TKey>(Func<TKey, ModelPicture> make)
    where TKey : notnull
{
    private readonly ConcurrentDictionary<TKey, ModelPicture> pictures = new();

    public ModelPicture Get(TKey key) => pictures.GetOrAdd(key, make);
}
