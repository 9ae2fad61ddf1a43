namespace Borvane.Engine;

/// <summary>
/// A value that the player can change, stored under its key between runs of the game. It has a default, and can be read or
/// watched.
/// </summary>
public sealed class Setting<T>(string key, T initial) : IReactiveProperty<T>
{
    private readonly WorldLocal<ReactiveProperty<T>> present = new(() =>
    {
        var settings = World.Current.Settings;
        var value = settings.Get(key, initial);
        // Stores the default as well, so that the file lists all settings.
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
