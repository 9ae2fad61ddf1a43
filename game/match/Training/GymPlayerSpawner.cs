using Borvane.Game.Core;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Game.Match;

/// <summary>The spawner of the training scene: a player may order bots to practise on.</summary>
public sealed class GymPlayerSpawner : BorvanePlayerSpawner
{
    /// <summary>The limit of bots, so that they fill neither the map nor the player's connection.</summary>
    private const int MostBots = 10;

    private readonly NetworkCall<string?> cmdSpawnBot = new(CallKind.PublicServer);
    private int botCount;

    /// <summary>Replaces the heroes that the spawn areas would draw.</summary>
    public ItemId? PlayerToSpawn { get; init; }

    /// <summary>Orders a bot. Any client may do so. Without a hero, the spawn area draws one.</summary>
    public void CmdSpawnBot(string? characterItemId) => cmdSpawnBot.Send(characterItemId);

    public override string GetRandomCharacterItemId(int spawnAreaIndex) => PlayerToSpawn?.Id ?? base.GetRandomCharacterItemId(spawnAreaIndex);

    protected override void Register(NetworkMembers members) => members.Add(cmdSpawnBot, SpawnBot);

    private void SpawnBot(string? characterItemId)
    {
        var players = ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch;
        var before = players.Count;
        if (players.Count(player => !player.IsHumanPlayer) >= MostBots)
            return;

        SpawnBot(botCount, new PlayerLoadOutData { CharacterItemId = characterItemId ?? "" });
        if (players.Count > before)
            botCount++;
    }
}
