using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Readouts;

/// <summary>Tells the fallen who brought them down.</summary>
public sealed class FallReadout : Component
{
    private const float Seconds = 5;

    private static readonly Color Red = Color.Hex(0xFF8A7A);

    private PlayerManager players = null!;
    private string told = "";
    private float left;

    public required DamageEvent DamageEvent { get; init; }

    protected override void Created() => DamageEvent.OnClientTrigger += Remember;

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        players.PlayerEntity.WhereNotNull().Select(player => player.IsAlive.Skip(1)).Switch().Listen(this, isAlive => left = isAlive ? 0 : Seconds);
    }

    protected override void Update()
    {
        left -= World.Clock.Delta;
        if (left <= 0)
            return;

        Banner.Show(World.View.Screen, World.View.Screen.Size.Y - 146, (told, 24, Red));
    }

    protected override void Destroyed() => DamageEvent.OnClientTrigger -= Remember;

    private void Remember(DamageEventContext damage)
    {
        if (damage.Target?.Get<PlayerEntity>() is not { } target || target != players.PlayerEntity.Value)
            return;

        // Whoever stands in the storm hurts himself.
        var attacker = damage.Source == damage.Target ? null : damage.Source?.Get<PlayerEntity>()?.PlayerName.Value;
        told = $"{World.Translations["spectate_killed_by"]} {attacker ?? World.Translations["shrinking_ring_name"]}";
    }
}
