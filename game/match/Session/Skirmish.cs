using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Match;

/// <summary>
/// A match without lobby or end: whoever is there plays at once as the hero of his choice, and again after each death, among
/// bots that are replaced as they fall. When the ring is at its narrowest it opens and closes in on another place.
/// </summary>
public sealed class Skirmish : NetworkComponent
{
    public const string BotsArgument = "-bots";

    private const float BotsComeAgain = 4;
    private const int MostThings = 60;

    /// <summary>Metres to the nearest other at which somebody comes into the match: just out of sight of a fight, and soon in one.</summary>
    private const float Apart = 22;

    private const int PlacesToTry = 16;

    /// <summary>Metres of the smallest circle in which there is room for those who come again.</summary>
    private const float Narrowest = 12;

    private readonly NetworkCall<string?> play = new(CallKind.PublicServer);
    private readonly CompositeDisposable serverDisposables = [];
    private int botsSoFar;

    public required ShrinkingRingSystem Ring { get; init; }

    public int Bots { get; init; } =
        CommandLineHelper.TryCommandLineArg(BotsArgument, out var bots) && int.TryParse(bots, out var count) ? count : 8;

    /// <summary>On a client: asks for a character.</summary>
    public void Play(string characterItemId) => play.Send(characterItemId);

    protected override void Register(NetworkMembers members) => members.Add(play, SpawnCaller);

    /// <summary>From here on it can be asked for.</summary>
    protected override void NetworkStarted() => ServiceLocator.Register(this);

    protected override void NetworkStopped() => ServiceLocator.Unregister<Skirmish>();

    protected override void ServerStarted()
    {
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        session.MatchState.Where(state => state == ServerMatchState.InGame).Take(1).Listen(this, serverDisposables, _ =>
        {
            for (var i = 0; i < Bots; i++)
                SpawnBot();
        });
        session.PlayersInMatch.Removed.Listen(this, serverDisposables, removed =>
        {
            TidyUp();
            if (removed.Value.IsHumanPlayer || Bots == 0)
                return;

            NameRepository.Instance?.ReturnBotName(removed.Value.BotBehaviour.BotName);
            World.After(BotsComeAgain).Listen(this, serverDisposables, _ => SpawnBot(FindRoom()));
        });

        Ring.TimeTillShrink.Where(seconds => seconds < 0 && Ring.NextRadius.Value < Narrowest).Listen(this, serverDisposables, _ => BeginAnew());
    }

    protected override void ServerStopped() => serverDisposables.Clear();

    private void SpawnBot(Vector3? place = null) => ServiceLocator.Resolve<BorvanePlayerSpawner>().SpawnBot(botsSoFar++, NewLoadOut(), place);

    /// <summary>A place that stays safe and is as far from everybody else as it should be, so that nobody begins amid a fight.</summary>
    private Vector3 FindRoom()
    {
        var best = Ring.NextSafeZonePosition;
        var least = float.MaxValue;
        for (var i = 0; i < PlacesToTry; i++)
        {
            var (x, z) = MathF.SinCos(World.Random.Range(0, MathF.Tau));
            var away = Ring.NextRadius.Value * MathF.Sqrt(World.Random.Fraction());
            if (World.Navigation?.NearestPoint(Ring.NextSafeZonePosition + new Vector3(x, 0, z) * away, 3, out var place) == true
                && MathF.Abs(DistanceToOthers(place) - Apart) is var off && off < least)
            {
                best = place;
                least = off;
            }
        }

        return best;
    }

    private static float DistanceToOthers(Vector3 place)
    {
        var nearest = float.MaxValue;
        foreach (var player in ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch)
        {
            if (player.IsAlive.Value)
                nearest = MathF.Min(nearest, Vector3.Distance(place, player.Position));
        }

        return nearest;
    }

    private void SpawnCaller(string? characterItemId)
    {
        var session = ServiceLocator.Resolve<MatchSessionModel>();
        if (Network!.Objects.Caller is not { } caller || session.PlayersInMatch.Any(player => player.Owner == caller))
            return;

        var hero = characterItemId is not null && ServiceLocator.Resolve<IItemRepository>().TryGetValue(characterItemId, out var item) && item is CharacterItemData
            ? characterItemId
            : "";
        foreach (var spectator in session.SpectatorsInMatch.Where(spectator => spectator.Owner == caller).ToArray())
            Network.Objects.Despawn(spectator.Object);

        var loadOut = NewLoadOut();
        loadOut.CharacterItemId = hero;
        loadOut.PlayerName = $"Player {caller.ClientId + 1}";
        ServiceLocator.Resolve<BorvanePlayerSpawner>().SpawnPlayer(loadOut, caller, $"player-{caller.ClientId}", FindRoom());
    }

    /// <summary>Everybody carries the grenade that a new player owns.</summary>
    private PlayerLoadOutData NewLoadOut() => new() { GadgetItemId = World.Assets.Get<AbilityItemData>("grenade_default").ItemId.Id };

    /// <summary>The ring opens, on the map lies as much as in the beginning, and everybody's deeds are counted anew.</summary>
    private void BeginAnew()
    {
        Ring.ResetServer();
        ServiceLocator.Resolve<QuestSessionModel>().Reset();
        var lying = ServiceLocator.Resolve<InstancesManager<Collectible>>().Instances;
        while (lying.Count > 0)
            Network!.Objects.Despawn(lying[^1].Object);

        ServiceLocator.Resolve<CollectibleSpawner>().SpawnCollectibles();
    }

    /// <summary>What the fallen left would pile up without an end: the oldest goes.</summary>
    private void TidyUp()
    {
        var lying = ServiceLocator.Resolve<InstancesManager<Collectible>>().Instances;
        while (lying.Count > MostThings && lying.FirstOrDefault(thing => !thing.IsFromSpawner) is { } oldest)
            Network!.Objects.Despawn(oldest.Object);
    }
}
