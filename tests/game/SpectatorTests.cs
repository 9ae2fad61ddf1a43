using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>A dead player spectates the rest of a whole match.</summary>
public sealed class SpectatorTests : IDisposable
{
    private readonly WholeMatches matches = new();
    private readonly World client;
    private readonly PlayerEntity[] players;

    public SpectatorTests()
    {
        client = matches.AddClient();
        matches.RunTo(ServerMatchState.InGame);
        matches.Run(1);
        players = [.. matches.Session.PlayersInMatch];
        var own = players.Single(player => player.IsHumanPlayer);
        players = [.. players.Where(player => player != own)];
        matches.Server.Run(() =>
        {
            foreach (var other in players)
                other.BotBehaviour.CmdDeactivateOnDead(false);

            own.SetKilledByEntity(players[2].ServerAbilitySystemCharacter);
            own.ServerCmdKillSelf();
        });
        matches.RunUntil(() => Spectator is not null);
        matches.Run(0.5);
    }

    private SpectatorEntity? Spectator => client.Run(() => ServiceLocator.Resolve<PlayerManager>().SpectatorEntity.Value);

    private int Watched => Array.FindIndex(players, player => player.ObjectId == Spectator!.TrackedPlayerEntity.Value?.ObjectId);

    public void Dispose() => matches.Dispose();

    [Fact]
    public void Dead_players_watch_their_killer_then_any_player_and_at_the_end_the_winner()
    {
        Assert.Equal(2, Watched);

        Tap(Key.Right);
        Assert.Equal(3, Watched);
        Tap(Key.Left);
        Tap(Key.Left);
        Assert.Equal(1, Watched);

        matches.Server.Run(players[2].ServerCmdKillSelf);
        matches.Server.Run(players[1].ServerCmdKillSelf);
        matches.Run(0.5);
        Assert.Equal(3, Watched);

        matches.KillAllExcept(players[7]);
        matches.Run(0.5);
        Assert.Equal(7, Watched);
        Assert.False(players[7].BotBehaviour.IsEnabled);
        Assert.Empty(matches.Errors);
    }

    [Fact]
    public void A_match_continues_while_its_only_human_player_spectates()
    {
        matches.Run(10);

        Assert.Equal(ServerMatchState.InGame, matches.State);
    }

    [Fact]
    public void When_the_watched_player_leaves_the_match_another_one_is_watched()
    {
        matches.Server.Run(() => NetworkManager.Instance!.Objects.Despawn(players[2].Object));
        matches.Run(0.5);

        Assert.Contains(players[Watched], matches.Session.PlayersInMatch);
        Assert.Empty(matches.Errors);
    }

    [Theory]
    [InlineData(int.MinValue)]
    [InlineData(int.MaxValue)]
    public void Invalid_offsets_from_a_client_still_select_a_valid_player(int offset)
    {
        client.Run(() => Spectator!.CmdGetNextAvailableTarget(offset));
        matches.Run(0.5);

        Assert.InRange(Watched, 0, players.Length);
        Assert.Empty(matches.Errors);
    }

    private void Tap(Key key)
    {
        client.Input.Keyboard.Press(key);
        matches.Run(0.1);
        client.Input.Keyboard.Release(key);
        matches.Run(0.5);
    }
}
