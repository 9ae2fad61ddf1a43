namespace Borvane.Network;

public sealed class SyncValue<T> : SyncMember
{
    private readonly T initial;
    private T present;
    private T received;

    public SyncValue(T initial = default!, float interval = 0)
        : base(interval)
    {
        this.initial = initial;
        present = initial;
        received = initial;
    }

    /// <summary>Raised with the old value, the new one, and whether this process changed it as the server.</summary>
    public event Action<T, T, bool>? Changed;

    /// <summary>A client may set it too. That value stays local, and lasts until the server's next one arrives.</summary>
    public T Value
    {
        get => present;
        set
        {
            if (!EqualityComparer<T>.Default.Equals(present, value))
                Change(value, IsAsServer);
        }
    }

    public override string ToString() => $"{present}";

    internal override void WriteAll(ByteWriter writer) => Codec<T>.Write(writer, present);

    internal override void Read(ByteReader reader, bool apply)
    {
        var value = Codec<T>.Read(reader);
        if (reader.HasFailed)
            return;

        // A host has the value already, but its client side gets the event all the same.
        var old = apply ? present : received;
        received = value;
        if (apply)
            present = value;

        if (!EqualityComparer<T>.Default.Equals(old, value))
            Changed?.Invoke(old, value, false);
    }

    protected override void ResetValue()
    {
        received = initial;
        if (!EqualityComparer<T>.Default.Equals(present, initial))
            Change(initial, IsAsServer);
    }

    private void Change(T value, bool asServer)
    {
        var old = present;
        present = value;
        MarkChanged();
        Changed?.Invoke(old, value, asServer);
    }
}
