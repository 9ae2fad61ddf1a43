using Borvane.Engine;

namespace Borvane.Network;

/// <summary>
/// Synchronizes the parameters of an animator: the owner sets them, or the server for an object without an owner. Changes are
/// collected once a tick. Triggers are sent in order, and none is lost.
/// </summary>
public sealed class NetworkAnimator : NetworkComponent
{
    private const int NeverSeen = -1;

    private readonly SyncAnimator shown;
    private readonly NetworkCall<AnimatorOrder> report = new(CallKind.Server);
    private AnimatorValue[] sent = [];
    private int seenVersion;
    private IDisposable? collecting;

    public NetworkAnimator() => shown = new(this);

    /// <summary>May be replaced at any time. One with as many parameters is compared with the values sent so far.</summary>
    public required Animator Animator
    {
        get;
        set
        {
            field = value;
            seenVersion = NeverSeen;
        }
    }

    /// <summary>
    /// Hashes of parameters that only the server sets, even when an owner sets the rest: a cheating client can't change them.
    /// </summary>
    public IReadOnlyCollection<int> OfServer { get; init; } = [];

    /// <summary>Whether this process sets the parameters.</summary>
    public bool IsDriver => HasOwner ? IsOwner : IsServer;

    internal int ParameterCount => Animator.Controller?.Machine.Parameters.Count ?? 0;

    /// <summary>Sets a trigger on every peer. Ignored when this process doesn't set that parameter.</summary>
    public void SetTrigger(int parameter) => Turn(parameter, true);

    /// <inheritdoc cref="SetTrigger"/>
    public void ResetTrigger(int parameter) => Turn(parameter, false);

    /// <summary>On the server: sets one of the parameters in <see cref="OfServer"/>.</summary>
    public void SetBool(int parameter, bool value) => Turn(parameter, value);

    protected override void Register(NetworkMembers members) => members.Add(shown).Add(report, order =>
    {
        if (!IsPossible(order))
            return;

        Obey(order);
        shown.Add(order);
    });

    protected override void NetworkStarted() => collecting = World.Ticks.PostTicked.Add(_ => Collect(), this);

    protected override void ServerOwnershipChanged() => RememberAll();

    protected override void ClientOwnershipChanged() => RememberAll();

    protected override void NetworkStopped() => collecting?.Dispose();

    internal AnimatorOrder OrderFor(int place) =>
        new(place, Animator.GetAt(place), Animator.Controller!.Machine.Parameters[place].Kind == AnimatorParameterKind.Float);

    /// <summary>Whether this process sets a parameter.</summary>
    internal bool Decides(int place) => IsOfServer(place) ? IsServer : IsDriver;

    internal void Obey(AnimatorOrder order)
    {
        if (order.Place < ParameterCount)
            Animator.SetAt(order.Place, order.Value);
    }

    /// <summary>
    /// Whether an owner may send this change. An integer for a float parameter is refused: its bits may be NaN, which would make the
    /// character invisible.
    /// </summary>
    private bool IsPossible(AnimatorOrder order) => order.Place < ParameterCount && !IsOfServer(order.Place)
        && (order.IsFloat || order.Value.Bits is 0 or 1 || Animator.Controller!.Machine.Parameters[order.Place].Kind != AnimatorParameterKind.Float);

    private bool IsOfServer(int place) => OfServer.Count > 0 && OfServer.Contains(Animator.Controller!.Machine.Parameters[place].Hash);

    private void Turn(int parameter, bool value)
    {
        if (!IsSpawned || Animator.Controller is not { } controller)
            return;

        var place = controller.Machine.Find(parameter);
        if (!Decides(place))
            return;

        Animator.SetAt(place, value);
        Tell(new(place, value, false));
    }

    private void Collect()
    {
        if (seenVersion == Animator.Version || !IsSpawned || !IsDriver)
            return;

        seenVersion = Animator.Version;
        if (sent.Length != ParameterCount)
            RememberAll();

        for (var place = 0; place < sent.Length; place++)
        {
            var value = Animator.GetAt(place);
            if (value == sent[place] || Animator.Controller!.Machine.Parameters[place].Kind == AnimatorParameterKind.Trigger || IsOfServer(place))
                continue;

            sent[place] = value;
            Tell(OrderFor(place));
        }
    }

    private void Tell(AnimatorOrder order)
    {
        if (IsServer)
            shown.Add(order);
        else
            report.Send(order);
    }

    /// <summary>Marks the current values as sent.</summary>
    private void RememberAll()
    {
        if (sent.Length != ParameterCount)
            sent = new AnimatorValue[ParameterCount];

        for (var place = 0; place < sent.Length; place++)
            sent[place] = Animator.GetAt(place);
    }
}
