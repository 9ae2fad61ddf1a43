using Borvane.Client.Match.Hud;
using Borvane.Client.Ui.Look;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Match;

/// <summary>
/// An arrow beside the player's character that points to the next safe zone. In the storm it points back into the present one,
/// with a warning, until that has closed. Hidden after the match.
/// </summary>
public sealed class ShrinkingRingIndicatorView : Widget
{
    private const float Size = 62;
    private const float WarningRoom = Size * 0.8f;

    /// <summary>From the character's chest to the first icon, so that name and health bar stay visible.</summary>
    private const float Reach = 106;

    private static readonly Vector3 Chest = Vector3.UnitY;

    private static readonly Color WithinRingColor = Color.White;
    private static readonly Color OutsideRingColor = Palette.Honey;

    private IShrinkingRing ring = null!;
    private PlayerManager players = null!;
    private IReadOnlyReactiveProperty<ServerMatchState> matchState = null!;

    /// <summary>The arrow is hidden when the next circle's edge is this many metres away or nearer.</summary>
    public float HideDistance { get; init; } = 2;

    protected override void Started()
    {
        ring = ServiceLocator.Resolve<IShrinkingRing>();
        players = ServiceLocator.Resolve<PlayerManager>();
        matchState = ServiceLocator.Resolve<MatchSessionModel>().MatchState;
    }

    protected override void Draw(ScreenText screen)
    {
        if (players?.PlayerEntity.Value is not { IsAlive.Value: true } player
            || matchState.Value != ServerMatchState.InGame
            || ring.Round.Value == 0
            || ring.CurrentRadius.Value <= 0
            || World.View.MainCamera is not { } camera)
            return;

        var isSafe = ring.IsPositionInSafeZone(player.Position);
        if (isSafe && Vector3.Distance(ring.NextSafeZonePosition, player.Position) - ring.NextRadius.Value <= HideDistance)
            return;

        var feet = player.GraphicalObject.Position;
        var way = ((isSafe ? ring.NextSafeZonePosition : ring.CurrentSafeZonePosition) - feet).Flat().Unit();
        var ahead = (Seen(feet + way) - Seen(feet)).Unit();
        var place = Seen(feet + Chest) + ahead * (isSafe ? Reach : Reach + WarningRoom);

        // In the storm the arrow moves to and fro.
        var nudge = isSafe ? Vector2.Zero : ahead * 8 * (float)Math.Sin(World.Clock.Time * 9);
        screen.Group(place, turn: float.RadiansToDegrees(MathF.Atan2(ahead.Y, ahead.X)) - 90, shift: nudge);
        screen.Sign(Icons.North, place, Size, isSafe ? WithinRingColor : OutsideRingColor, 4);
        screen.EndGroup();
        if (!isSafe)
            screen.Sign(Icons.Warning, place - ahead * WarningRoom, Size * 0.6f, OutsideRingColor, 3);

        Vector2 Seen(Vector3 position)
        {
            var seen = camera.WorldToViewport(position);
            return new Vector2(seen.X, seen.Y) * screen.Size;
        }
    }
}
