using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>Tests all gadgets one after the other, thrown by players who reuse the same pooled character.</summary>
public sealed class ThrownGadgetTests : IDisposable
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);

    private readonly GameMatch match = new(clients: 2, new LinkConditions(RoundTrip: 150, Loss: 0.05));
    private readonly PlayerEntity target;
    private PlayerEntity thrower = null!;

    public ThrownGadgetTests() => target = match.Play(1);

    public void Dispose() => match.Dispose();

    [Fact]
    public void Each_gadget_does_what_its_text_says()
    {
        var measured = match.Server.Assets.All<AbilityItemData>()
            .Where(item => item.AssetName.StartsWith("grenade_", StringComparison.Ordinal))
            .ToDictionary(item => item.AssetName, Measure);
        Rises("name1", of => of.Damage);
        Rises("name2", of => of.Reach);
        Rises("name3", of => of.Radius);

        Assert.Equal("grenade_goldendragon_legendary", measured.MaxBy(of => of.Value.Damage).Key);
        Assert.Equal("grenade_rainbow_legendary", measured.MaxBy(of => of.Value.Radius).Key);
        Assert.Equal("grenade_skullandbones_legendary", measured.MinBy(of => of.Value.Fuse).Key);
        Assert.Empty(match.Errors);

        void Rises(string family, Func<Measurements, double> value)
        {
            string[] rising = ["grenade_default", $"grenade_{family}_uncommon", $"grenade_{family}_rare", $"grenade_{family}_epic"];
            foreach (var (lesser, better) in rising.Zip(rising[1..]))
            {
                var (before, after) = (measured[lesser], measured[better]);
                Assert.True(value(before) < value(after) - 0.2, $"{lesser} {before}, {better} {after}");
            }
        }
    }

    [Fact]
    public void Dying_or_leaving_while_aiming_does_not_affect_the_next_owner_of_the_pooled_character()
    {
        Begin("grenade_default");
        Aim(Here + Vector3.UnitX * 6);
        match.RunUntil(() => match.OnServer(thrower).IsWindingUpGadget.Value);
        match.Server.Run(match.OnServer(thrower).ServerCmdKillSelf);
        match.Run(0.5);

        // The key is held from the start of the next life on, so the player aims as soon as the gadget is ready.
        Begin("grenade_name2_rare");
        Assert.False(thrower.IsWindingUpGadget.Value || match.OnServer(thrower).IsWindingUpGadget.Value);
        Aim(Here + Vector3.UnitX * 6);
        match.RunUntil(() => match.OnServer(thrower).IsWindingUpGadget.Value, atMost: 2);
        Throw(Here + Vector3.UnitX * 6);
        Assert.Equal((1, 1), (thrower.CurrentGadgetCharge.Value, match.OnServer(thrower).CurrentGadgetCharge.Value));

        Aim(Here + Vector3.UnitX * 6);
        match.Run(0.5);
        Begin("grenade_default");
        Assert.False(thrower.GadgetManager.IsGadgetAbilityWindingUp);
        Assert.Equal(2, thrower.CurrentGadgetCharge.Value);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_throw_is_shown_once_on_a_bad_connection_too()
    {
        using var farAway = new GameMatch(clients: 1, new LinkConditions(RoundTrip: 300, Loss: 0.1));
        var own = farAway.Play(0);
        farAway.Place(own, Here);
        farAway.Run(3);
        for (var i = 0; i < 30; i++)
        {
            var body = farAway.OnServer(own);
            farAway.Server.Run(() =>
            {
                ((ShrinkingRingSystem)ServiceLocator.Resolve<IShrinkingRing>()).ResetServer();
                body.SetAttributeValue(body.GadgetChargeAttribute, 2);
            });
            farAway.Run(1);
            own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX * 6, CharacterActions.GadgetAbility);
            farAway.Run(0.5);
            own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX * 6, CharacterActions.None);
            farAway.Run(2.5);
        }

        Assert.Empty(farAway.Errors);
    }

    private Measurements Measure(AbilityItemData gadget)
    {
        Begin(gadget.AssetName);
        match.Run(1.5);
        var data = ((GadgetProjectileAbilityScriptableObject)thrower.GadgetManager.GadgetAbility.Value!).ProjectileData;
        var landing = default(Vector3);
        var fuse = 0.0;
        match.Clients[0].Run(() => ServiceLocator.Register<IProjectileViews>(new Watch(projectile =>
        {
            landing = projectile.Parabola.EndPosition;
            projectile.State.Subscribe(state => fuse = state == ProjectileState.Detonating ? match.Time : fuse);
            projectile.OnDespawn += (_, _) => fuse = match.Time - fuse;
        })));

        // Throws as far as possible, and then with a target at the edge of the blast and beyond it.
        var far = Here + Vector3.UnitX * 30;
        Throw(far);
        match.Run(3.2);
        var reach = Vector3.Distance(landing, Here);
        var damage = DamageAt(far, landing);
        Begin(gadget.AssetName);
        match.Run(1.5);
        var radius = data.AreaOfEffectRadius;
        Assert.True(DamageAt(far, landing - Vector3.UnitX * (radius - 0.1f)) is > 0, $"{gadget} that lands at {landing} reaches less far than {radius} m.");
        Assert.Equal(0, DamageAt(far, landing - Vector3.UnitX * (radius + 0.8f)));
        return new(damage, reach, radius, fuse);
    }

    /// <summary>Returns the damage of a throw to a target at a position.</summary>
    private float DamageAt(Vector3 aim, Vector3 stand)
    {
        var body = match.OnServer(target);
        match.Server.Run(() =>
        {
            // A shrinking ring would hurt the target too.
            ((ShrinkingRingSystem)ServiceLocator.Resolve<IShrinkingRing>()).ResetServer();
            body.SetAttributeValue(body.HealthAttribute, body.MaxHealth.Value);
            body.SetAttributeValue(body.ArmourAttribute, 0);
        });
        match.Place(target, stand);
        match.Run(0.5);
        var before = body.Health.Value;
        Throw(aim);
        match.Run(3.2);
        return before - body.Health.Value;
    }

    private void Aim(Vector3 to) => thrower.PlayerInput.Set(Vector2.Zero, to, CharacterActions.GadgetAbility);

    private void Throw(Vector3 to)
    {
        Aim(to);
        match.Run(0.4);
        thrower.PlayerInput.Set(Vector2.Zero, to, CharacterActions.None);
        match.Run(0.4);
    }

    private void Begin(string gadget)
    {
        var body = thrower is null ? null : match.OnServer(thrower);
        if (body is not null)
        {
            match.Server.Run(() => NetworkManager.Instance!.Objects.Despawn(body.Object));
            match.RunUntil(() => !thrower!.IsValid);
        }

        thrower = match.Play(0, match.Server.Run(() =>
        {
            var loadOut = OpenMatch.NewLoadOut();
            loadOut.GadgetItemId = World.Current.Assets.Get<AbilityItemData>(gadget).ItemId.Id;
            return loadOut;
        }));
        Assert.Same(body ?? match.OnServer(thrower), match.OnServer(thrower));
        match.Place(thrower, Here);
        match.Run(0.3);
    }

    private sealed class Watch(Action<Projectile> seen) : IProjectileViews
    {
        public void Show(Projectile projectile) => seen(projectile);
    }

    private readonly record struct Measurements(float Damage, float Reach, float Radius, double Fuse);
}
