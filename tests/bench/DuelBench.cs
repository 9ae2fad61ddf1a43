using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Match;
using Borvane.Network;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>One player fires at another who strafes: does the server agree with what the shooter saw?</summary>
public sealed class DuelBench : Bench
{
    private const float Distance = 9;

    /// <summary>
    /// Metres by which a shot may be aimed past the middle of the target. Shots at the middle would hit even if the server rewound
    /// the target to a wrong tick.
    /// </summary>
    private const float Scatter = 0.6f;

    private static readonly Vector3 Stand = new(0, 0, -26);
    private static readonly Vector3 Across = Vector3.UnitX;

    private readonly Random random = new(1);
    private bool isSeen;
    private bool isHurt;

    public override string Name => "duel";

    public override void Run(BenchOptions options)
    {
        var line = new LinkConditions(options.Get("round-trip", 100), options.Get("loss", 5) / 100);
        using var match = new GameMatch(clients: 2, line);
        var shooter = match.Play(0);
        var target = match.Play(1);
        match.Place(shooter, Stand);
        match.Place(target, Stand + Vector3.UnitZ * Distance);
        Watch(match, shooter);
        match.Run(3);

        var both = 0;
        var onlySeen = 0;
        var onlyHurt = 0;
        for (var shot = 0; shot < options.Get("shots", 1000); shot++)
        {
            Fire(match, shooter, target);
            both += isSeen && isHurt ? 1 : 0;
            onlySeen += isSeen && !isHurt ? 1 : 0;
            onlyHurt += !isSeen && isHurt ? 1 : 0;
        }

        Print("hits.seen", both + onlySeen);
        Print("hits.as_seen_percent", 100.0 * both / Math.Max(1, both + onlySeen), atLeast: 99);
        Print("hits.never_shown_percent", 100.0 * onlyHurt / Math.Max(1, both + onlyHurt), atMost: 0.5);
        match.Run(2);
        Print("projectiles.leaked", match.Clients.Append(match.Server).Sum(Flying), atMost: 0);
    }

    /// <summary>
    /// Fires one shot, aimed ahead of the target as the shooter sees it, and waits until all clients know the result.
    /// </summary>
    private void Fire(GameMatch match, PlayerEntity shooter, PlayerEntity target)
    {
        var shown = match.On(0, target);
        var wait = random.Next(10, 40);
        var beside = Across * (Scatter * (2 * random.NextSingle() - 1));
        for (var frame = 0; frame < wait + 45; frame++)
        {
            Strafe(target);
            var before = shown.Position;
            match.Step();
            var speed = (shown.Position - before) * 60;
            var flight = Vector3.Distance(shown.Position, shooter.Position) / 40;
            shooter.PlayerInput.Set(
                Vector2.Zero,
                shown.Position + speed * flight + beside,
                frame >= wait && frame < wait + 6 ? CharacterActions.Attack : CharacterActions.None);
            if (frame == wait - 3)
                Refresh(match, shooter, target);
        }
    }

    private void Refresh(GameMatch match, PlayerEntity shooter, PlayerEntity target)
    {
        isSeen = false;
        isHurt = false;
        match.Server.Run(() =>
        {
            // A shrinking ring would end the duel.
            ((ShrinkingRingSystem)ServiceLocator.Resolve<IShrinkingRing>()).ResetServer();
            var own = match.OnServer(shooter);
            var other = match.OnServer(target);
            own.SetAttributeValue(own.AmmoAttribute, own.MaxAmmo.Value);
            other.SetAttributeValue(other.HealthAttribute, other.MaxHealth.Value);
        });
    }

    private void Strafe(PlayerEntity target)
    {
        var side = Vector3.Dot(target.Position - Stand, Across);
        var present = target.PlayerInput.GetMovementInput().X;
        var wanted = side > 5 ? -1 : side < -5 ? 1 : present == 0 || random.Next(50) == 0 ? random.Next(2) * 2 - 1 : present;
        target.PlayerInput.Set(new Vector2(wanted, 0), Stand, CharacterActions.None);
    }

    private void Watch(GameMatch match, PlayerEntity shooter)
    {
        match.Server.Run(() => match.OnServer(shooter).Settings.DamageEvent.OnServerTrigger += _ => isHurt = true);
        match.Clients[0].Run(() => ServiceLocator.Register<IProjectileViews>(new Screen(this)));
    }

    private static int Flying(World world) => world.Run(() =>
        ServiceLocator.Resolve<Game.Core.InstancesManager<PlayerEntity>>().Instances.Sum(player => player.Get<ProjectileManager>()!.Count));

    private sealed class Screen(DuelBench bench) : IProjectileViews
    {
        public void Show(Projectile projectile)
        {
            if (projectile.Prediction == ProjectilePredictionType.Predicted)
                projectile.OnDespawn += (reason, _) => bench.isSeen |= reason == DespawnReason.HitTarget;
        }
    }
}
