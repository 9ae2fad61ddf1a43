using Borvane.Game.Character;
using Borvane.Game.Match;

namespace Borvane.Client.Match;

/// <summary>An arrow at the player's feet that points to safety: to the next circle, or out of the storm.</summary>
public sealed class ShrinkingRingIndicatorView : Component
{
    private const float Start = 1.2f;
    private const float End = 2.5f;
    private const float Height = 0.5f;

    private static readonly Color WithinRing = Color.White.WithOpacity(0.8f);
    private static readonly Color OutsideRing = Color.Hex(0xFFE45C);

    private readonly LineView arrow = new() { StartWidth = 0.9f, EndWidth = 0, IsEnabled = false };
    private IShrinkingRing ring = null!;
    private PlayerManager players = null!;

    /// <summary>Metres from the next circle's edge at which it is near enough.</summary>
    public float HideDistance { get; init; } = 2;

    protected override void Created()
    {
        arrow.Points.AddRange([default, default]);
        Object.Add(arrow);
    }

    protected override void Started()
    {
        ring = ServiceLocator.Resolve<IShrinkingRing>();
        players = ServiceLocator.Resolve<PlayerManager>();
        World.ViewUpdates.Listen(this, _ => Show());
    }

    private void Show()
    {
        var player = players.PlayerEntity.Value;
        arrow.IsEnabled = player is { IsAlive.Value: true }
            && ring.Round.Value > 0
            && Vector3.Distance(ring.NextSafeZonePosition, player.Position) - ring.NextRadius.Value > HideDistance;
        if (!arrow.IsEnabled)
            return;

        var place = player!.GraphicalObject.Position;
        var isSafe = ring.IsPositionInSafeZone(player.Position);
        var way = ((isSafe ? ring.NextSafeZonePosition : ring.CurrentSafeZonePosition) - place).Flat().Unit();
        arrow.Points[0] = place + way * Start + Vector3.UnitY * Height;
        arrow.Points[1] = place + way * End + Vector3.UnitY * Height;
        arrow.StartColor = arrow.EndColor = isSafe ? WithinRing : OutsideRing;
    }
}
