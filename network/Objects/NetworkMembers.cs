namespace Borvane.Network;

/// <summary>
/// The synchronized values, calls and predicted input of one component. Packets identify values and calls by their index here.
/// </summary>
public sealed class NetworkMembers
{
    private readonly List<SyncMember> values = [];
    private readonly List<NetworkCall> calls = [];

    internal List<SyncMember> Values => values;

    internal IReadOnlyList<NetworkCall> Calls => calls;

    internal IInputPrediction? Records { get; private set; }

    /// <summary>Adds synchronized values, in the order in which they are sent.</summary>
    public NetworkMembers Add(params ReadOnlySpan<SyncMember> members)
    {
        foreach (var member in members)
            values.Add(member);

        return this;
    }

    /// <summary>Adds a call and the method that it runs on the other side.</summary>
    public NetworkMembers Add(NetworkCall call, Action body)
    {
        call.Body = _ => body();
        calls.Add(call);
        return this;
    }

    /// <inheritdoc cref="Add(NetworkCall, Action)"/>
    public NetworkMembers Add<T>(NetworkCall<T> call, Action<T> body)
    {
        call.Body = reader =>
        {
            var value = Codec<T>.Read(reader);
            if (!reader.HasFailed)
                body(value);
        };
        calls.Add(call);
        return this;
    }

    /// <summary>Adds the owner's predicted input.</summary>
    public NetworkMembers Add(IInputPrediction records)
    {
        Records = records;
        return this;
    }

    internal void Bind(NetworkComponent component)
    {
        for (var i = 0; i < values.Count; i++)
            values[i].Bind(component, i);

        for (var i = 0; i < calls.Count; i++)
            calls[i].Bind(component, i);
    }
}
