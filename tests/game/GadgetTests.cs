using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class GadgetTests : IDisposable
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 There = new(7, 0, -26);

    private readonly GameMatch match = new(clients: 2, new LinkConditions(RoundTrip: 150, Loss: 0.05));
    private readonly PlayerEntity thrower;
    private readonly PlayerEntity target;

    public GadgetTests()
    {
        thrower = match.Play(0);
        target = match.Play(1);
        match.Place(thrower, Here);
        match.Place(target, There);
        match.Run(3);
    }

    public void Dispose() => match.Dispose();

    [Fact]
    public void A_grenade_flies_at_once_and_damages_players_in_its_blast()
    {
        var before = target.Health.Value + target.Armour.Value;
        Throw(There + Vector3.UnitZ);
        Assert.Equal(1, thrower.CurrentGadgetCharge.Value);
        match.Run(0.4);
        Assert.Equal(1, thrower.Get<ProjectileManager>()!.Count);
        Assert.Equal(before, target.Health.Value + target.Armour.Value);

        match.Run(3);
        Assert.True(target.Health.Value + target.Armour.Value < before - 30);
        Assert.Equal(0, thrower.Get<ProjectileManager>()!.Count);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void All_gadget_charges_come_back_together_after_the_last_throw()
    {
        Throw(Here + Vector3.UnitX * 5);
        match.Run(2);
        Throw(Here + Vector3.UnitX * 5);
        match.Run(1);
        Assert.Equal(0, thrower.CurrentGadgetCharge.Value);
        match.Run(15);
        Assert.Equal(0, thrower.CurrentGadgetCharge.Value);
        match.Run(4);
        Assert.Equal(2, thrower.CurrentGadgetCharge.Value);
        Assert.Equal(2, match.OnServer(thrower).CurrentGadgetCharge.Value);
    }

    [Fact]
    public void The_recharge_of_gadgets_starts_once_with_the_last_throw()
    {
        match.Server.Run(() => match.OnServer(thrower).SetAttributeValue(thrower.GadgetChargeAttribute, 1));
        match.Run(1);
        Throw(There);
        var waits = new List<float>();
        for (var frame = 0; frame < 60; frame++)
        {
            waits.Add(match.Clients[0].Run(() => thrower.GadgetManager.PredictedReloadAbilitySpec.Value!.CheckCooldown().TimeRemaining));
            match.Step();
        }

        Assert.All(waits, wait => Assert.InRange(wait, 16, 18));
    }

    [Fact]
    public void A_grenade_aimed_before_it_was_ready_is_thrown_normally()
    {
        var seen = new SeenProjectiles();
        match.Clients[0].Run(() => ServiceLocator.Register<IProjectileViews>(seen));
        Throw(There);
        Throw(There, seconds: 3);
        match.Run(0.5);

        Assert.Equal(2, seen.Lifetimes.Count);
        Assert.Equal(seen.Lifetimes[0], seen.Lifetimes[1], 0.01f);
    }

    [Fact]
    public void Aiming_again_right_after_a_throw_does_not_change_its_target()
    {
        var seen = new SeenProjectiles();
        match.Clients[0].Run(() => ServiceLocator.Register<IProjectileViews>(seen));
        Throw(There);
        thrower.PlayerInput.Set(Vector2.Zero, Here - Vector3.UnitX * 7, CharacterActions.GadgetAbility);
        match.Run(0.4);

        Assert.InRange(Assert.Single(seen.Shown).Position.X, Here.X + 0.5f, There.X);
    }

    [Theory]
    [InlineData(CharacterActions.Reload)]
    [InlineData(CharacterActions.IsSwapping)]
    public void Aiming_during_another_action_still_throws_on_release(CharacterActions first)
    {
        var away = Here - Vector3.UnitX * 6;
        for (var round = 0; round < 6; round++)
        {
            match.Server.Run(() => match.OnServer(thrower).SetAttributeValue(thrower.GadgetChargeAttribute, 2));
            match.Pull(thrower, away);
            thrower.PlayerInput.Set(Vector2.Zero, away, first);
            match.Run(0.1);
            Throw(away, seconds: 3);
            Assert.Equal((round, 1), (round, thrower.CurrentGadgetCharge.Value));
            match.Run(1);
        }

        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_throw_starts_on_release_at_low_frame_rates_too()
    {
        var body = match.OnServer(thrower);
        for (var throws = 0; throws < 6; throws++)
        {
            match.Server.Run(() => body.SetAttributeValue(body.GadgetChargeAttribute, 2));
            match.Run(1.5);
            thrower.PlayerInput.Set(Vector2.Zero, There, CharacterActions.GadgetAbility);
            match.Run(0.4 + throws * 0.02);
            thrower.PlayerInput.Set(Vector2.Zero, There, CharacterActions.None);
            Stutter(frames: 4);
        }

        match.Run(3);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_started_throw_continues_when_the_thrower_dies()
    {
        var before = target.Health.Value + target.Armour.Value;
        var body = match.OnServer(thrower);
        Throw(There);
        match.RunUntil(() => body.CurrentGadgetCharge.Value < 2);
        match.Server.Run(body.ServerCmdKillSelf);
        match.Run(2.8);

        Assert.True(target.Health.Value + target.Armour.Value < before - 30);
    }

    [Fact]
    public void A_cancelled_throw_costs_no_charge()
    {
        thrower.PlayerInput.Set(Vector2.Zero, There, CharacterActions.GadgetAbility);
        match.Run(0.3);
        Assert.True(thrower.IsWindingUpGadget.Value);
        thrower.PlayerInput.Set(Vector2.Zero, There, CharacterActions.GadgetAbility | CharacterActions.CancelAim);
        match.Run(0.5);
        thrower.PlayerInput.Set(Vector2.Zero, There, CharacterActions.None);
        match.Run(0.5);
        Assert.False(thrower.IsWindingUpGadget.Value);
        Assert.Equal(2, thrower.CurrentGadgetCharge.Value);
        Assert.Equal(2, match.OnServer(thrower).CurrentGadgetCharge.Value);
    }

    /// <summary>Runs the thrower's client at three frames a second.</summary>
    private void Stutter(int frames)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            for (var step = 0; step < 20; step++)
                match.StepServer();

            match.Clients[0].Step(20 / 60.0);
        }
    }

    private void Throw(Vector3 to, float seconds = 0.4f)
    {
        thrower.PlayerInput.Set(Vector2.Zero, to, CharacterActions.GadgetAbility);
        match.Run(seconds);
        thrower.PlayerInput.Set(Vector2.Zero, to, CharacterActions.None);
        match.Run(0.1);
    }

    private sealed class SeenProjectiles : IProjectileViews
    {
        public List<float> Lifetimes { get; } = [];

        public List<Projectile> Shown { get; } = [];

        public void Show(Projectile projectile)
        {
            Lifetimes.Add(projectile.Lifetime);
            Shown.Add(projectile);
        }
    }
}
