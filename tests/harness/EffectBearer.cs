using Borvane.Game.Abilities;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests;

/// <summary>
/// Applies effects to itself step by step: on its owner at once, on the server when the input of the step arrives.
/// </summary>
public sealed class EffectBearer : NetworkComponent
{
    private readonly InputPrediction<Move, byte> prediction;
    private int step;

    static EffectBearer() => Codec<Move>.Set(
        (to, move) =>
        {
            to.WriteSigned(move.Step);
            to.WriteUnsigned(move.ReplicateTick);
        },
        from => new Move { Step = from.ReadInt32(), ReplicateTick = from.ReadUInt32() });

    public EffectBearer() => prediction = new(this);

    public AbilitySystemCharacter OnServer { get; set; } = null!;

    public AbilitySystemCharacter Predicted { get; set; } = null!;

    /// <summary>The ability system that is used on this side.</summary>
    public AbilitySystemCharacter Own => IsServer ? OnServer : Predicted;

    /// <summary>Called with the number of each step. Has to be set on both sides.</summary>
    public Action<int>? Acts { get; set; }

    /// <summary>Raised at the end of each step's tick.</summary>
    public event Action<int>? Acted;

    protected override void Register(NetworkMembers members) => members.Add(prediction);

    protected override void Created() => Subscriptions.Add(World.Ticks.Sending.Add(_ =>
    {
        if (step > 0)
            Acted?.Invoke(step);
    }));

    protected override void ServerStarted() => Tick(HasOwner, () =>
    {
        if (prediction.TryTake(out var move))
            Act(move);

        prediction.Correct(0);
        prediction.SendCorrection();
    });

    protected override void ClientStarted() => Tick(IsOwner, () =>
    {
        prediction.TryTakeCorrection(out _);
        Act(prediction.Send(new Move { Step = Acts is null ? 0 : step + 1 }, hasMoved: true));
    });

    private void Tick(bool applies, Action act)
    {
        if (applies)
            Subscriptions.Add(ServiceLocator.Resolve<IGameplayTimeService>().OnGameTick.Subscribe(_ => act()));
    }

    private void Act(Move move)
    {
        Own.LastReplicateTick = move.ReplicateTick;
        step = move.Step;
        if (step > 0)
            Acts?.Invoke(step);
    }

    private struct Move : IInputRecord<Move>
    {
        public int Step;

        public uint ReplicateTick { get; set; }

        public readonly bool HoldsSameAs(in Move other) => Step == other.Step;

        public readonly bool Equals(Move other) => Step == other.Step;
    }
}
