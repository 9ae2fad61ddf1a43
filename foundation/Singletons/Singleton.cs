using Borvane.Engine;

namespace WQZ.Utility;

/// <summary>
/// A component of which each world has one instance, found by its class. It is kept when its scene is unloaded. A second instance
/// destroys its own object.
/// </summary>
public abstract class Singleton<T> : Component
    where T : Singleton<T>, new()
{
    private static readonly WorldLocal<Keeper> Kept = new(() => new());

    /// <summary>Whether the instance exists. Never searches for it or creates it.</summary>
    public static bool HasInstance => Kept.Value.Instance is { IsDestroyed: false };

    /// <summary>
    /// The instance. If there is none yet, it is looked up in the loaded scenes or created. While the program quits it is no longer
    /// created, so check <see cref="HasInstance"/> first where that may be the case.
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

    /// <summary>
    /// False for a second instance. Stays true while this one is being destroyed, when <see cref="HasInstance"/> is already false.
    /// </summary>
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

    /// <summary>Runs once for the instance, never for a second one.</summary>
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

    /// <summary>
    /// Subscribes to the end of the program once for all instances, as the event would otherwise keep each of them in memory.
    /// </summary>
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
