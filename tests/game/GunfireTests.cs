using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Network;
using WQZ.Audio;

namespace Borvane.Tests.Game;

public sealed class GunfireTests
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Theory]
    [InlineData(5, true)]
    [InlineData(60, false)]
    public void The_sound_of_a_shot_has_a_position_and_a_range_except_for_its_shooter(float distance, bool isHeard)
    {
        using var match = new GameMatch(clients: 2);
        var shooter = match.Play(0);
        var other = match.Play(1);
        match.Place(shooter, Here);
        match.Place(other, Here + Vector3.UnitZ * distance);
        match.Run(2);

        match.Pull(shooter, Here + Vector3.UnitX);
        match.Run(0.2);

        Assert.Equal([0], Heard(match.Clients[0]));
        Assert.Equal(isHeard ? [1] : [], Heard(match.Clients[1]));
    }

    [Fact]
    public void The_shooter_hears_each_shot_immediately_and_once()
    {
        using var match = new GameMatch(clients: 1, new LinkConditions(RoundTrip: 300));
        var shooter = match.Play(0);
        match.Place(shooter, Here);
        match.Run(2);

        match.Pull(shooter, Here + Vector3.UnitX);
        Assert.Single(Heard(match.Clients[0]));

        // By now the server's shot has arrived, which must not be heard again.
        match.Run(0.2);
        Assert.Single(Heard(match.Clients[0]));
    }

    /// <summary>If the client gives up a predicted shot before the server confirms it, the shot is shown a second time.</summary>
    [Fact]
    public void On_a_slow_connection_almost_no_shot_is_shown_twice()
    {
        using var match = new GameMatch(clients: 1, new LinkConditions(RoundTrip: 500, Loss: 0.05));
        var shooter = match.Play(0);
        match.Place(shooter, Here);
        match.Run(3);
        for (var i = 0; i < 100; i++)
        {
            match.Pull(shooter, Here + Vector3.UnitX * 8);
            shooter.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX * 8, CharacterActions.None);
            match.Run(0.6);
        }

        Assert.InRange(match.Errors.Count(trouble => trouble.Contains("non-predicted projectile")), 0, 4);
    }

    [Fact]
    public void Clients_leave_the_effects_of_their_hits_to_the_server()
    {
        using var match = new GameMatch(clients: 2);
        var shooter = match.Play(0);
        var other = match.Play(1);
        match.Place(shooter, Here);
        match.Place(other, Here + Vector3.UnitX * 3);
        match.Run(2);
        var warnings = new List<string>();
        match.Clients[0].Log.Written += line =>
        {
            if (line.Level >= LogLevel.Warning)
                warnings.Add(line.Text);
        };

        var armour = other.Armour.Value;
        match.Pull(shooter, match.On(0, other).Position);
        match.RunUntil(() => other.Armour.Value < armour);
        Assert.Empty(warnings);
    }

    /// <summary>Returns the spatial blend of each shot that is heard.</summary>
    private static float[] Heard(World client) => client.Run(() => AudioManager.Instance.ActiveAudioSources
        .Where(source => source.Clip?.Name.StartsWith("pistol", StringComparison.Ordinal) == true)
        .Select(source => source.SpatialBlend)
        .ToArray());
}
