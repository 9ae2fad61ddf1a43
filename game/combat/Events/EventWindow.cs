namespace Borvane.Game.Combat;

/// <summary>Collects events of one kind that the server sends to its clients together. Equal ones are sent once.</summary>
internal sealed class EventWindow<T>
{
    private readonly List<T> gathered = [];

    public NetworkCall<List<T>> Call { get; } = new(CallKind.Observers);

    public void Gather(T context)
    {
        if (!gathered.Contains(context))
            gathered.Add(context);
    }

    public void Send()
    {
        if (gathered.Count == 0)
            return;

        Call.Send(gathered);
        gathered.Clear();
    }

    public void Clear() => gathered.Clear();
}
