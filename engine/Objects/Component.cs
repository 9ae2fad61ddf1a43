using System.Diagnostics.CodeAnalysis;
using System.Reactive.Disposables;

namespace Borvane.Engine;

/// <summary>A piece of behaviour on a scene object. It wakes when its object is first active in a world.</summary>
public abstract class Component
{
    private static readonly CompositeDisposable Ended = NewEnded();

    private SceneObject? sceneObject;
    private CompositeDisposable? subscriptions;
    private bool isEnabled = true;

    protected Component() => Kind = ComponentKind.Of(this);

    public SceneObject Object => sceneObject
        ?? throw new InvalidOperationException($"{GetType().Name} has no object yet: add it to one first.");

    public World World => Object.World;

    public Log Log => World.Log;

    /// <summary>Whether the component itself is switched on. Its object may still be inactive.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            if (isEnabled == value)
                return;

            isEnabled = value;
            if (HasWoken)
                Refresh();
        }
    }

    public bool IsActiveAndEnabled => isEnabled && !IsDestroyed && sceneObject is { IsActiveInHierarchy: true };

    /// <summary>True once it is destroyed. References to it don't become null.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>Subscriptions that end with the component.</summary>
    public CompositeDisposable Subscriptions => subscriptions ??= IsDestroyed ? Ended : [];

    public Vector3 Position
    {
        get => Object.Position;
        set => Object.Position = value;
    }

    public Quaternion Rotation
    {
        get => Object.Rotation;
        set => Object.Rotation = value;
    }

    internal ComponentKind Kind { get; }

    /// <summary>Its number in the order in which components woke.</summary>
    internal long Number { get; set; }

    internal bool HasWoken { get; private set; }

    internal bool HasStarted { get; private set; }

    internal bool IsRunning { get; private set; }

    /// <summary>Whether this component is being destroyed. When its whole object is, all components are disabled first.</summary>
    internal bool IsEnding { get; private set; }

    internal bool AwaitsStart { get; set; }

    public T? Get<T>()
        where T : class => Object.Get<T>();

    public bool TryGet<T>([NotNullWhen(true)] out T? found)
        where T : class => Object.TryGet(out found);

    /// <summary>Destroys this component alone, at the end of the frame.</summary>
    public void Destroy() => World.Objects.Mark(this);

    public override string ToString() => sceneObject is null ? GetType().Name : $"{sceneObject.Name}.{GetType().Name}";

    /// <summary>Called once, when its object is first active: before any component of its scene or template starts.</summary>
    protected virtual void Created()
    {
    }

    /// <summary>Called each time the component and every object above it are switched on.</summary>
    protected virtual void Enabled()
    {
    }

    /// <summary>Called once, before its first update.</summary>
    protected virtual void Started()
    {
    }

    /// <summary>Called every frame.</summary>
    protected virtual void Update()
    {
    }

    /// <summary>Called every frame, after the animations.</summary>
    protected virtual void LateUpdate()
    {
    }

    /// <summary>Called each time the component or an object above it is switched off, and before it is destroyed.</summary>
    protected virtual void Disabled()
    {
    }

    /// <summary>Called once, last, and only after <see cref="Created"/>.</summary>
    protected virtual void Destroyed()
    {
    }

    /// <summary>
    /// Called when a shape touches one of this object's, and at least one of the two is a trigger. Called even while the
    /// component is off. <see cref="TriggerLeft"/> follows, unless this object itself is switched off or destroyed.
    /// </summary>
    protected virtual void TriggerEntered(Shape other)
    {
    }

    /// <summary>Called each tick while they touch.</summary>
    protected virtual void TriggerStayed(Shape other)
    {
    }

    /// <summary>Called when they have parted, or when the other shape was switched off. It can still be read.</summary>
    protected virtual void TriggerLeft(Shape other)
    {
    }

    internal void Attach(SceneObject to)
    {
        if (sceneObject is not null)
            throw new InvalidOperationException($"{this} can't be added to a second object, '{to.Name}'.");

        sceneObject = to;
    }

    internal void Wake()
    {
        if (HasWoken || IsDestroyed)
            return;

        HasWoken = true;
        World.Objects.Enlist(this);
        Guard(static component => component.Created());
    }

    /// <summary>Enables or disables the component, as the switches say. The callbacks may change these.</summary>
    internal void Refresh()
    {
        var shouldRun = IsActiveAndEnabled;
        if (!HasWoken || IsEnding || shouldRun == IsRunning)
            return;

        IsRunning = shouldRun;
        if (!shouldRun)
        {
            Guard(static component => component.Disabled());
            return;
        }

        if (!HasStarted)
            World.Objects.AwaitStart(this);

        Guard(static component => component.Enabled());
    }

    internal void Start()
    {
        HasStarted = true;
        Guard(static component => component.Started());
    }

    internal void RunUpdate() => Update();

    internal void RunLateUpdate() => LateUpdate();

    internal void RunTriggerEntered(Shape other) => TriggerEntered(other);

    internal void RunTriggerStayed(Shape other) => TriggerStayed(other);

    internal void RunTriggerLeft(Shape other) => TriggerLeft(other);

    internal void SwitchOff()
    {
        if (!IsRunning)
            return;

        IsRunning = false;
        Guard(static component => component.Disabled());
    }

    internal void End()
    {
        if (IsDestroyed || IsEnding)
            return;

        IsEnding = true;
        SwitchOff();
        if (HasWoken)
            Guard(static component => component.Destroyed());

        IsDestroyed = true;
        EndSubscriptions();
    }

    private static CompositeDisposable NewEnded()
    {
        var ended = new CompositeDisposable();
        ended.Dispose();
        return ended;
    }

    /// <summary>Ends them one by one: the group would stop at the first one that throws, and the others would stay.</summary>
    private void EndSubscriptions()
    {
        if (subscriptions is null)
            return;

        foreach (var subscription in subscriptions)
            Log.Guard(() => subscriptions.Remove(subscription), this);

        subscriptions.Dispose();
    }

    private void Guard(Action<Component> step)
    {
        try
        {
            step(this);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }
}
