namespace Borvane.Engine;

/// <summary>
/// Something that the player sets, for this start and all later ones: the key under which it is stored, and what it is until he
/// does. Whoever goes by it reads it or watches it.
/// </summary>
public sealed class Setting<T>(string key, T initial) : IReactiveProperty<T>
{
    private readonly WorldLocal<ReactiveProperty<T>> present = new(() =>
    {
        var settings = World.Current.Settings;
        var value = settings.Get(key, initial);
        // So that the file names all that can be set.
        settings.Set(key, value);
        return new(value);
    });

    public T Value
    {
        get => present.Value.Value;
        set
        {
            World.Current.Settings.Set(key, value);
            present.Value.Value = value;
        }
    }

    public IDisposable Subscribe(IObserver<T> observer) => present.Value.Subscribe(observer);
}
