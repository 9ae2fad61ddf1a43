namespace Borvane.Game.Combat;

/// <summary>Events of one kind that the server will tell its clients together; equal ones count once.</summary>
internal sealed class EventWindow<T>
{
    private readonly List<T> gathered = [];

    public NetworkCall<List<T>> Call { get; } = new(CallKind.Observers);

    public void Gather(T context)
    {
        if (!gathered.Contains(context))
            gathered.Add(context);
    }

    /// <summary>Where nothing has happened, nothing is told.</summary>
    public void Send()
    {
        if (gathered.Count == 0)
            return;

        Call.Send(gathered);
        gathered.Clear();
    }

    public void Clear() => gathered.Clear();
}
