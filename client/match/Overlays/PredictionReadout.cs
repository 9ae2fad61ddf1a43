using Borvane.Game.Character;

namespace Borvane.Client.Match.Overlays;

/// <summary>Shows how far the client predicts ahead, and with a ring where the server has the player's character.</summary>
public sealed class PredictionReadout : Component
{
    private const int FirstLine = 4;
    private const double SecondsToRead = 1;

    private readonly GroundMark mark = new() { Radius = 0.5f, InnerRadius = 0.4f, Fill = Color.Hex(0xFFB52E), EdgeWidth = 0, IsEnabled = false };
    private PlayerManager players = null!;
    private float worst;
    private double worstAt;

    protected override void Created() => Object.Add(mark);

    protected override void Started() => players = ServiceLocator.Resolve<PlayerManager>();

    protected override void Update()
    {
        if (NetworkManager.Instance?.Time is not { } time)
            return;

        var lines = new OverlayLines(World.View.Screen, FirstLine);
        lines.Write($"Tick {time.LocalTick}, speed {World.Ticks.Speed:0.00}");
        lines.Write($"Server tick {time.ServerTick}, shown {time.Shown:0.0}");
        var control = players.PlayerEntity.Value?.CharacterControl;
        mark.IsEnabled = control?.LastCorrection is not null;
        if (control?.LastCorrection is not { } correction)
            return;

        Position = correction.Position;
        if (correction.Distance >= worst || World.Clock.Time - worstAt > SecondsToRead)
        {
            worst = correction.Distance;
            worstAt = World.Clock.Time;
        }

        lines.Write($"Predicted {control.UnansweredTicks} ticks, off by {worst * 100:0.0} cm");
    }
}
