using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Game.Bots;

/// <summary>
/// Where a bot that sees no enemy looks for one: where it heard a shot or, when it is restless, where the nearest enemy is. In the
/// first round it only looks for other bots.
/// </summary>
internal sealed class BotTrail(PlayerEntity playerEntity, BotMood mood)
{
    /// <summary>Seconds after which it gives up the search.</summary>
    private const double Patience = 10;

    /// <summary>The search ends within so many metres of the place, because the bot would see an enemy there.</summary>
    private const float Near = 3;

    /// <summary>The courage that a bot needs to go where others fire.</summary>
    private const float Daring = 0.75f;

    private readonly NoiseEvent noises = playerEntity.World.Assets.Get<NoiseEvent>("noise_event");
    private readonly Predicate<BotBehaviour> canBeFound = other =>
        other.PlayerEntity != playerEntity
        && !other.IsInCover
        && other.PlayerEntity.IsAlive.Value
        && !(other.PlayerEntity.IsHumanPlayer && playerEntity.BotBehaviour.Mind.IsFirstRound);

    private double coldFrom;

    public Vector3? Place { get; private set; }

    public void Begin() => noises.OnServerTrigger += Hear;

    public void End()
    {
        noises.OnServerTrigger -= Hear;
        Leave();
    }

    /// <summary>Called now and then while the bot sees no enemy.</summary>
    public void Look()
    {
        if (Place is { } place && (playerEntity.World.Clock.Time > coldFrom || IsWithin(Near, place)))
            Leave();

        if (Place is null
            && mood.IsRestless
            && ServiceLocator.Resolve<InstancesManager<BotBehaviour>>().Instances
                .FindNearest(playerEntity.Position, float.PositiveInfinity, canBeFound) is { } other)
            Follow(other.Position);
    }

    public void Leave() => Place = null;

    private void Hear(NoiseEventContext noise)
    {
        if (Place is null && mood.Courage > Daring && noise.SourceId != playerEntity.ObjectId && IsWithin(noise.NoiseRange, noise.SourcePosition))
            Follow(noise.SourcePosition);
    }

    private void Follow(Vector3 place)
    {
        Place = place;
        coldFrom = playerEntity.World.Clock.Time + Patience;
    }

    private bool IsWithin(float metres, Vector3 place) => Vector3Extension.DistanceSq(place, playerEntity.Position) < metres * metres;
}
