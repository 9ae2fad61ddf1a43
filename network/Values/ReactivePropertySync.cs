using System.Reactive;
using System.Reactive.Disposables;
using Borvane.Engine;

namespace Borvane.Network;

/// <summary>An object that raises <see cref="ForceSync"/> when its content has changed and has to be sent again.</summary>
public interface ISyncObject
{
    ReactiveCommand ForceSync { get; }
}

/// <summary>A synchronized value that can be subscribed to. It emits its current value at once, then every change.</summary>
public sealed class ReactivePropertySync<T> : SyncMember, IReactiveProperty<T>, IDisposable
{
    private readonly ReactiveProperty<T> property;
    private readonly CompositeDisposable disposables = [];
    private readonly SerialDisposable followed = new();
    private readonly T initialValue;

    public ReactivePropertySync(T value = default!, float interval = 0)
        : base(interval)
    {
        initialValue = value;
        property = new ReactiveProperty<T>(value);
        disposables.Add(property.Subscribe(new ChangeWatch(this)));
        disposables.Add(followed);
        disposables.Add(property);
    }

    public T Value
    {
        get => property.Value;
        set => property.Value = value;
    }

    public bool HasValue => property.HasValue;

    /// <summary>Sets the value and notifies all subscribers, even when it is unchanged.</summary>
    public void SetValueAndForceNotify(T value) => property.SetValueAndForceNotify(value);

    public IDisposable Subscribe(IObserver<T> observer)
    {
        var subscription = property.Subscribe(observer);
        disposables.Add(subscription);
        return Disposable.Create((disposables, subscription), static state => state.disposables.Remove(state.subscription));
    }

    /// <summary>Ends every subscription; what arrives later is ignored.</summary>
    public void Dispose() => disposables.Dispose();

    public override string ToString() => $"{property.Value}";

    internal override void WriteAll(ByteWriter writer) => Codec<T>.Write(writer, property.Value);

    internal override void Read(ByteReader reader, bool apply)
    {
        var value = Codec<T>.Read(reader);
        if (apply && !reader.HasFailed)
            property.Value = value;
    }

    protected override void ResetValue() => property.Value = initialValue;

    private sealed class ChangeWatch(ReactivePropertySync<T> owner) : IObserver<T>
    {
        public void OnNext(T value)
        {
            owner.MarkChanged();
            // After a null, the previous object is still followed.
            if (value is ISyncObject sync)
                owner.followed.Disposable = sync.ForceSync.Subscribe(Observer.Create<Unit>(_ => owner.MarkChanged()));
        }

        public void OnCompleted()
        {
        }

        public void OnError(Exception error)
        {
        }
    }
}
