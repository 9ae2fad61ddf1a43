using Borvane.Engine;

namespace WQZ.Utility;

/// <summary>
/// A component of which a world has one, found by its class. It outlives its scene; a second one destroys its own object.
/// </summary>
public abstract class Singleton<T> : Component
    where T : Singleton<T>, new()
{
    private static readonly WorldLocal<Keeper> Kept = new(() => new());

    /// <summary>Whether there is one; nothing is searched or made.</summary>
    public static bool HasInstance => Kept.Value.Instance is { IsDestroyed: false };

    /// <summary>
    /// The one, if need be found in the loaded scenes or made. None is made any more once the program quits: ask for
    /// <see cref="HasInstance"/> where that may be.
    /// </summary>
    public static T Instance
    {
        get
        {
            var kept = Kept.Value;
            if (!HasInstance)
                kept.Instance = World.Current.Scenes.FindComponent<T>() ?? (kept.IsCleaningUp ? null : Make());

            return kept.Instance!;
        }
    }

    /// <summary>False for a second one. It stays true until the end, when <see cref="HasInstance"/> is false already.</summary>
    protected bool IsTheOne { get; private set; }

    protected override void Created()
    {
        if (HasInstance && Kept.Value.Instance != this)
        {
            Object.Destroy();
            return;
        }

        Kept.Value.Instance = (T)this;
        IsTheOne = true;
        Object.OutlivesScene = true;
        Init();
    }

    /// <summary>Runs once for the one, never for a second.</summary>
    protected virtual void Init()
    {
    }

    /// <summary>Runs when the program quits.</summary>
    protected virtual void CleanUp() => Forget();

    protected override void Destroyed() => Forget();

    private static T Make()
    {
        var name = typeof(T).Name;
        World.Current.Log.Warning($"Creating instance of {name}.");
        return World.Current.Place(new SceneObject(name)).Add(new T());
    }

    private void Forget()
    {
        if (Kept.Value.Instance == this)
            Kept.Value.Instance = null;
    }

    /// <summary>Waits for the end of the program in place of each instance: a world that makes many would keep them all.</summary>
    private sealed class Keeper
    {
        public Keeper() => World.Current.Quitting += () =>
        {
            IsCleaningUp = true;
            Instance?.CleanUp();
        };

        public T? Instance { get; set; }

        public bool IsCleaningUp { get; private set; }
    }
}
