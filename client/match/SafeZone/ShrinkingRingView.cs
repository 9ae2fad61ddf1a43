using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Match;

/// <summary>Shows the storm outside of the safe zone, motes along its edge, and during the match the next circle on the ground.</summary>
public sealed class ShrinkingRingView : Component
{
    /// <summary>
    /// How fast the shown edge follows the position that the server sends ten times a second: in an eighth of a second it covers two
    /// thirds of the distance.
    /// </summary>
    private const float GlidesPerSecond = 8;

    private const float MotesPerSecond = 120;
    private const float MotesReach = 24;

    private static readonly SparkBurst Mote = new()
    {
        Count = 1,
        Color = Color.Hex(0xFFB4F2),
        EndColor = Color.Hex(0x9A4BE8).WithOpacity(0),
        Cone = 20,
        Speed = new(1.2f, 4.5f),
        Seconds = new(0.7f, 1.6f),
        Size = new(0.10f, 0.26f),
        Fall = -0.6f,
        Drag = 0.6f,
        Trail = 0.12f,
    };

    private readonly GroundMark next = new() { Fill = Color.Clear, Edge = Color.White.WithOpacity(0.85f), EdgeWidth = 0.22f, IsEnabled = false };
    private IShrinkingRing ring = null!;
    private PlayerManager players = null!;
    private IReadOnlyReactiveProperty<ServerMatchState> matchState = null!;
    private float motes;
    private bool isShown;

    protected override void Created() => Object.Add(next);

    protected override void Started()
    {
        ring = ServiceLocator.Resolve<IShrinkingRing>();
        players = ServiceLocator.Resolve<PlayerManager>();
        matchState = ServiceLocator.Resolve<MatchSessionModel>().MatchState;
        World.ViewUpdates.Listen(this, Show);
    }

    protected override void Destroyed() => World.View.Storm.IsVisible = false;

    private void Show(float delta)
    {
        var storm = World.View.Storm;
        if (ring.Round.Value == 0 || players.PlayedOrWatched is not { } player || World.View.MainCamera is not { } camera)
        {
            // Before the match another component may show the storm, so only what was shown here is hidden.
            if (isShown)
                isShown = storm.IsVisible = next.IsEnabled = false;

            return;
        }

        // Smoothing would never recover from NaN or infinity.
        var glide = isShown && float.IsFinite(storm.Radius + storm.Center.X + storm.Center.Z) ? 1 - MathF.Exp(-GlidesPerSecond * delta) : 1;
        isShown = true;
        (storm.Radius, storm.Center) = glide == 1
            ? (ring.CurrentRadius.Value, ring.CurrentSafeZonePosition)
            : (float.Lerp(storm.Radius, ring.CurrentRadius.Value, glide), Vector3.Lerp(storm.Center, ring.CurrentSafeZonePosition, glide));
        storm.IsVisible = ShrinkingRingVisibility.IsRingVisible(storm.Center, storm.Radius, camera);
        next.IsEnabled = ring.NextRadius.Value > 0 && matchState.Value == ServerMatchState.InGame;
        Position = ring.NextSafeZonePosition;
        next.Radius = ring.NextRadius.Value;
        if (storm.IsVisible)
            ThrowMotes(storm, player.Position, delta);
    }

    /// <summary>Throws motes along the part of the edge that is near the player.</summary>
    private void ThrowMotes(StormRing storm, Vector3 near, float delta)
    {
        var way = near - storm.Center;
        if (MathF.Abs(way.Length() - storm.Radius) > MotesReach)
            return;

        var middle = MathF.Atan2(way.X, way.Z);
        var reach = MathF.Min(MotesReach / MathF.Max(storm.Radius, 1), MathF.PI);
        for (motes += MotesPerSecond * delta; motes >= 1; motes--)
        {
            var (x, z) = MathF.SinCos(middle + World.Random.Range(-reach, reach));
            World.View.Sparks.Throw(storm.Center + new Vector3(x, 0, z) * storm.Radius, Vector3.UnitY, Mote);
        }
    }
}
