using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Match.Maps;
using Borvane.Network;

namespace Borvane.Tests.Client;

public sealed class MatchSoundTests
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void Each_footstep_is_heard_and_a_standing_character_makes_none()
    {
        using var match = new GameMatch(clients: 2);
        var runner = match.Play(0);
        match.Place(runner, Here);
        match.Run(1);
        var heard = new HeardSounds(match.Clients[1]);
        runner.PlayerInput.Set(Vector2.UnitX, Here + Vector3.UnitX * 99, CharacterActions.None);
        match.Run(0.5);
        var from = runner.Position;
        heard.Names.Clear();
        match.Run(1.5);
        var steps = (runner.Position - from).Length() / 0.862;

        Assert.InRange(heard.Count("step"), steps - 2, steps + 2);

        runner.PlayerInput.Set(Vector2.Zero, Here, CharacterActions.None);
        match.Run(0.5);
        heard.Names.Clear();
        match.Run(1);
        Assert.Equal(0, heard.Count("step"));
    }

    [Fact]
    public void A_hit_sounds_different_for_shooter_and_target()
    {
        using var match = new GameMatch(clients: 2);
        var (shooter, target) = (match.Play(0), match.Play(1));
        match.Place(shooter, Here);
        match.Place(target, Here + Vector3.UnitX * 4);
        match.Run(2);
        var (forShooter, forTarget) = (new HeardSounds(match.Clients[0]), new HeardSounds(match.Clients[1]));
        match.Pull(shooter, target.Position);
        match.Run(0.5);

        Assert.Equal((1, 0), (forShooter.Count("armour_given"), forShooter.Count("armour_taken")));
        Assert.Equal((0, 1), (forTarget.Count("armour_given"), forTarget.Count("armour_taken")));
    }

    [Fact]
    public void Entering_a_bush_is_heard_once()
    {
        using var match = new GameMatch(clients: 2);
        var (runner, other) = (match.Play(0), match.Play(1));
        var bush = match.MiddleOf<Bush>();
        match.Place(runner, bush + Vector3.UnitX * 6);
        match.Place(other, bush + Vector3.UnitX * 9);
        match.Run(2);
        HeardSounds[] heard = [new(match.Clients[0]), new(match.Clients[1])];
        match.Place(runner, bush);
        match.Run(3);
        Assert.Equal([1, 1], heard.Select(sounds => sounds.Count("bush")));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(150)]
    public void A_finished_reload_is_heard_unless_the_weapon_was_changed(double roundTrip)
    {
        using var match = new GameMatch(clients: 1, new LinkConditions(roundTrip));
        var own = match.Play(0);
        match.Place(own, Here);
        match.Run(2);
        var server = match.OnServer(own);
        match.Server.Run(() => server.CharacterInventory.OnPickupWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>("shotgun_semiauto_normal")));
        match.Run(2);
        var heard = new HeardSounds(match.Clients[0]);
        FireAndReload();
        match.Run(4);
        Assert.Equal(1, heard.Count("ready"));

        FireAndReload();
        match.Server.Run(() => server.CharacterInventory.SwapToSlot(1));
        match.Run(4);
        Assert.Equal((1, 1), (heard.Count("ready"), own.CharacterInventory.CurrentSelectedSlotIndex.Value));

        void FireAndReload()
        {
            match.Pull(own, Here + Vector3.UnitX);
            match.Run(1);
            own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX, CharacterActions.Reload);
            match.Run(0.3);
            own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX, CharacterActions.None);
            Assert.True(own.IsReloading.Value);
        }
    }
}
