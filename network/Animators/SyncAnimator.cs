namespace Borvane.Network;

/// <summary>
/// Sends an animator's parameters from the server to its clients: each change in order, and all values to clients that join later.
/// </summary>
internal sealed class SyncAnimator(NetworkAnimator animator) : SyncMember(0)
{
    private readonly List<AnimatorOrder> changes = [];

    public void Add(AnimatorOrder order)
    {
        changes.Add(order);
        MarkChanged();
    }

    internal override void WriteAll(ByteWriter writer)
    {
        var count = animator.ParameterCount;
        writer.WriteUnsigned((ulong)count);
        for (var place = 0; place < count; place++)
            AnimatorOrder.Write(writer, animator.OrderFor(place));
    }

    internal override bool WriteChanges(ByteWriter writer)
    {
        writer.WriteUnsigned((ulong)changes.Count);
        foreach (var order in changes)
            AnimatorOrder.Write(writer, order);

        return changes.Count > 0;
    }

    internal override void Read(ByteReader reader, bool apply)
    {
        for (var left = reader.ReadCount(); left > 0 && !reader.HasFailed; left--)
        {
            var order = AnimatorOrder.Read(reader);
            if (apply && !reader.HasFailed && order.Place < animator.ParameterCount && !animator.Decides(order.Place))
                animator.Obey(order);
        }
    }

    protected override void ResetValue()
    {
    }

    protected override void ForgetChanges() => changes.Clear();
}
