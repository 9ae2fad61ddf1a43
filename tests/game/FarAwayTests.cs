using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Network;

namespace Borvane.Tests.Game;

/// <summary>What two players see of each other with a round trip of 150 ms and 5% packet loss.</summary>
public sealed class FarAwayTests
{
    private static readonly LinkConditions Far = new(RoundTrip: 150, Loss: 0.05, Jitter: 10);

    [Fact]
    public void A_player_s_own_character_reacts_at_once_and_others_move_smoothly()
    {
        using var match = new GameMatch(clients: 2, Far);
        var own = match.Play(0);
        match.Run(2);
        var seen = (PlayerEntity)TwinOf(own, match.Clients[1]);

        Run(own, Vector2.UnitX);
        var start = own.GraphicalObject.Position;
        match.Run(0.1);
        Assert.True(Vector3.Distance(start, own.GraphicalObject.Position) > 0.1f, "The character reacts too late.");

        match.Run(0.5);
        var steps = Watch(match, seen.Object, frames: 40);
        Assert.True(steps.Max() < 0.15f, $"The other character jumps by {steps.Max()} m.");
        Assert.True(steps.Min() > 0, "The other character stops on the way.");
    }

    [Fact]
    public void A_push_by_the_server_causes_no_visible_jump()
    {
        using var match = new GameMatch(clients: 1, Far);
        var own = match.Play(0);
        match.Run(2);
        var onServer = TwinOf(own, match.Server);

        match.Server.Run(() => onServer.Position += new Vector3(0.6f, 0, 0));
        var steps = Watch(match, own.GraphicalObject, frames: 60);

        Assert.True(steps.Max() < 0.15f, $"The character jumps by {steps.Max()} m.");
        Assert.True(Vector3.Distance(own.GraphicalObject.Position, onServer.Position) < 0.05f, "The character is not at its position on the server.");
    }

    [Fact]
    public void Late_players_see_all_others_with_their_weapons()
    {
        using var match = new GameMatch(clients: 1, Far);
        match.Play(0);
        match.Run(3);

        var late = match.AddClient();
        match.RunUntil(() => GameMatch.StateOf(late) == Borvane.Game.Core.ServerMatchState.InGame && Players(late).Any());
        match.Run(1);

        Assert.Equal(Players(match.Server).Select(Describe), Players(late).Select(Describe));
        Assert.Empty(match.Errors);
    }

    private static (int, string?, string) Describe(PlayerEntity player) =>
        (player.ObjectId, player.PlayerName.Value, player.CurrentWeaponId);

    private static IEnumerable<PlayerEntity> Players(World world) => world.Run(() => NetworkManager.Instance!.Objects.Spawned)
        .OrderBy(entry => entry.Key)
        .SelectMany(entry => entry.Value.Components.OfType<PlayerEntity>());

    private static NetworkComponent TwinOf(NetworkComponent component, World world) =>
        TestMatch.On<NetworkComponent>(world.Run(() => NetworkManager.Instance!), component);

    private static void Run(PlayerEntity player, Vector2 direction) =>
        player.PlayerInput.Set(direction, player.Position + new Vector3(10, 0, 0), CharacterActions.None);

    /// <summary>Returns how far an object moves in each frame.</summary>
    private static List<float> Watch(GameMatch match, SceneObject watched, int frames)
    {
        var steps = new List<float>();
        for (var frame = 0; frame < frames; frame++)
        {
            var before = watched.Position;
            match.Run(1 / 60.0);
            steps.Add(Vector3.Distance(before, watched.Position));
        }

        return steps;
    }
}
