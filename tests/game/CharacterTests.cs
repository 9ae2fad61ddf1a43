using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;
using WQZ.Audio;

namespace Borvane.Tests.Game;

public sealed class CharacterTests
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 There = new(6, 0, -26);

    [Fact]
    public void A_player_moves_at_once_and_all_others_see_the_server_s_position()
    {
        using var match = new GameMatch(clients: 2, new LinkConditions(RoundTrip: 150, Loss: 0.05));
        var own = match.Play(0);
        match.Place(own, Here);
        match.Run(3);
        own.PlayerInput.Set(Vector2.UnitY, Here + Vector3.UnitZ * 20, CharacterActions.None);
        match.Run(0.15);
        Assert.True(own.Position.Z - Here.Z > 0.3f, $"{own.Position}");

        match.Run(1);
        own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitZ * 20, CharacterActions.None);
        match.Run(1);
        var server = match.OnServer(own);
        Assert.True(Vector3.Distance(server.Position, own.Position) < 0.01f, $"{server.Position} {own.Position}");
        Assert.True(Vector3.Distance(server.Position, match.On(1, own).Position) < 0.02f, $"{server.Position} {match.On(1, own).Position}");
        Assert.Equal(own.Position, match.Clients[0].Run(() => ServiceLocator.Resolve<AudioPositionModel>().Position.Value));
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Two_players_who_run_into_each_other_pass_with_little_resistance()
    {
        using var match = new GameMatch(clients: 2, new LinkConditions(RoundTrip: 100, Loss: 0.05));
        PlayerEntity[] players = [match.Play(0), match.Play(1)];
        var jolt = 0f;
        for (var i = 0; i < 2; i++)
        {
            match.Place(players[i], Here + Vector3.UnitX * i * 6);
            players[i].PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX * 3, CharacterActions.None);
        }

        match.Run(3);
        for (var i = 0; i < 2; i++)
        {
            players[i].Get<OwnerSmoothing>()!.WasCorrected += metres => jolt = MathF.Max(jolt, metres);
            players[i].PlayerInput.Set(Vector2.UnitX * (1 - 2 * i), Here, CharacterActions.None);
        }

        match.Run(1);
        Assert.True(players[0].Position.X > players[1].Position.X + 2, $"{players[0].Position} {players[1].Position}");
        Assert.InRange(jolt, 0.001f, 0.08f);
    }

    [Fact]
    public void On_a_debug_server_players_can_change_their_own_character()
    {
        using var match = new GameMatch(clients: 2, isDebugged: true);
        var own = match.Play(0);
        match.Run(0.5);
        var seen = match.On(1, own);
        var start = seen.Position;
        var strayed = 0f;
        match.Clients[1].LateUpdates.Add(_ =>
            strayed = MathF.Max(strayed, MathF.Min(Vector3.Distance(start, seen.Position), Vector3.Distance(There, seen.Position))));
        match.Clients[0].Run(() =>
        {
            own.CharacterControl.Teleport(There);
            own.SetAttributeValue(own.MaxArmourAttribute, 1000);
        });
        match.Run(0.5);

        Assert.Equal(1000, own.MaxArmour.Value);
        Assert.True(Vector3.Distance(There, own.Position) < 0.1f, $"{own.Position}");
        Assert.True(Vector3.Distance(There, seen.Position) < 0.1f, $"{seen.Position}");
        Assert.InRange(strayed, 0, 0.1f);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Dead_players_do_not_follow_the_next_owner_of_their_pooled_character()
    {
        using var match = new GameMatch(bots: 2);
        var own = match.Play(0);
        match.Run(3);
        match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch[0].ServerCmdKillSelf());
        match.Run(1);
        match.Server.Run(match.OnServer(own).ServerCmdKillSelf);
        match.RunUntil(() => own is { IsSpawned: true, IsOwner: false });
        match.Run(1);

        Assert.NotSame(own, match.Clients[0].Run(() => ServiceLocator.Resolve<PlayerManager>().TrackedEntity.Value));
        Assert.NotEqual(own.Position, match.Clients[0].Run(() => ServiceLocator.Resolve<AudioPositionModel>().Position.Value));
    }

    [Fact]
    public void Two_players_duel_until_one_dies_and_respawns()
    {
        using var match = new GameMatch(clients: 2, new LinkConditions(RoundTrip: 100, Loss: 0.05));
        var shooter = match.Play(0);
        var target = match.Play(1);
        match.Place(shooter, Here);
        match.Place(target, There);
        match.Run(3);
        Assert.InRange(target.Health.Value, 100, target.MaxHealth.Value);

        while (match.OnServer(target) is { IsAlive.Value: true })
            match.Pull(shooter, There);

        match.Run(0.5);
        Assert.False(target.IsAlive.Value);
        Assert.Equal(1, shooter.KillCount.Value);
        Assert.Equal("Player 1", target.KillerData.Value?.PlayerName);
        match.Run(5);
        Assert.False(target.PlayerInput.IsEnabled);
        var next = match.Play(1);
        Assert.True(next.IsAlive.Value);
        match.Run(2);
        Assert.Equal(next.MaxHealth.Value, next.Health.Value);
        Assert.True(next.IsAlive.Value);
        Assert.Equal(0, next.KillCount.Value);
        Assert.Empty(match.Errors);
    }
}
