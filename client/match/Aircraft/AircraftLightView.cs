using Borvane.Game.Combat;

namespace Borvane.Client.Match.Aircraft;

/// <summary>
/// The searchlight of an aircraft. It follows the aircraft's target on the ground. A ring closes around it, and the guns fire
/// when it is closed.
/// </summary>
public sealed class AircraftLightView : Component
{
    private const float Radius = 1.5f, WidestRing = 3.6f;

    private const float FollowsIn = 0.07f;

    private static readonly Color Light = Color.Hex(0xFFE27A);
    private static readonly Color Alarm = Color.Hex(0xFF3B24);

    private readonly GroundMark spot = new() { EdgeWidth = 0.07f };
    private readonly GroundMark ring = new() { Fill = Color.Clear, EdgeWidth = 0.12f };
    private readonly LineView beam = new() { StartWidth = 0.25f, EndWidth = Radius * 1.7f, IsGlowing = true };
    private AircraftLight aircraft = null!;
    private SceneObject lamp = null!;
    private Vector3 place;
    private float aimedFor;

    protected override void Created()
    {
        aircraft = Object.GetInParents<AircraftLight>()!;
        lamp = aircraft.Object.Find(AircraftTemplate.Frame)!;
        beam.Points.AddRange([default, default]);
        Object.Add(spot);
        Object.Add(ring);
        Object.Add(beam);
        Show(false);
    }

    protected override void LateUpdate()
    {
        var wasOn = spot.IsEnabled;
        Show(aircraft.IsOn);
        if (!aircraft.IsOn)
            return;

        // Moves smoothly from one target to the next.
        place = wasOn ? Vector3.Lerp(place, aircraft.Place, 1 - MathF.Exp(-World.Clock.Delta / FollowsIn)) : aircraft.Place;
        aimedFor = wasOn ? aimedFor + World.Clock.Delta : 0;
        Position = place;

        var left = aircraft.IsFiring ? 0 : 1 - MathF.Min(1, aimedFor / aircraft.Warning);
        var color = Color.Lerp(Alarm, Light, left);
        var beat = 0.5f + 0.5f * MathF.Sin(aimedFor * 26);
        spot.Radius = Radius;
        spot.Fill = color.WithOpacity(0.22f + 0.12f * (1 - left) * beat);
        spot.Edge = color.WithOpacity(0.9f);
        ring.Radius = float.Lerp(Radius, WidestRing, left);
        ring.Edge = Alarm.WithOpacity(0.95f - 0.6f * left);
        beam.Points[0] = lamp.ToWorld(new(0, -0.4f, 0.9f));
        beam.Points[1] = place;
        beam.StartColor = Light.WithOpacity(0.3f);
        beam.EndColor = Light.WithOpacity(0);
    }

    private void Show(bool isOn) => spot.IsEnabled = ring.IsEnabled = beam.IsEnabled = isOn;
}
