using Borvane.Client.Match.Shots;
using Borvane.Client.Match.Weapons;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Aircraft;

/// <summary>Draws an aircraft: its body leans into turns, its rotors spin, and dust flies below it.</summary>
public sealed class AircraftView : Component
{
    private const float TurnsIn = 0.16f;

    /// <summary>Degrees of lean for each metre a second.</summary>
    private const float Lean = 2.6f;

    private const float RotorSpeed = 1080, TailRotorSpeed = 1700;

    private static readonly SparkBurst Downwash = new()
    {
        Count = 1,
        Color = Color.Hex(0xE2D3B0).WithOpacity(0.34f),
        EndColor = Color.Hex(0xE2D3B0).WithOpacity(0),
        Cone = 20,
        Speed = new(3, 6),
        Seconds = new(0.4f, 0.8f),
        Size = new(0.4f, 0.8f),
        Growth = 2.2f,
        Fall = -0.2f,
        Drag = 4,
        Trail = 0,
        IsGlowing = false,
    };

    private readonly WeaponVisual[] guns = new WeaponVisual[2];
    private AircraftEntity aircraft = null!;
    private SceneObject frame = null!;
    private SceneObject body = null!;
    private SceneObject rotor = null!;
    private SceneObject tailRotor = null!;
    private Vector3 before;
    private Vector3 pace;
    private float heading;
    private float dustIn;
    private int shots;
    private AircraftState seen;

    /// <summary>Returns the gun for the next shot: both take turns.</summary>
    public WeaponVisual NextGun => guns[shots++ % guns.Length];

    protected override void Created()
    {
        aircraft = Get<AircraftEntity>()!;
        frame = Object.Find(AircraftTemplate.Frame)!;
        body = frame.AddChild("body");
        body.Add(new ModelView { Model = AircraftModel.Body, IsOutlined = true });
        rotor = Add(AircraftModel.Rotor, AircraftModel.Mast);
        tailRotor = Add(AircraftModel.TailRotor, AircraftModel.Tail);
        for (var i = 0; i < guns.Length; i++)
            guns[i] = AddGun(new((i * 2 - 1) * AircraftModel.GunAside, -0.42f, 0.45f));
    }

    protected override void Enabled()
    {
        before = Position;
        pace = Vector3.Zero;
        heading = YawOf(Object);
    }

    /// <summary>An aircraft whose caller leaves the match disappears in a puff of smoke.</summary>
    protected override void Disabled()
    {
        // Uses the last state seen, as the aircraft's own state is already reset for its next use.
        if (seen is AircraftState.SpawnIn or AircraftState.Active)
            World.View.Sparks.Throw(body.Position, Vector3.UnitY, Sparks.Smoke);

        seen = AircraftState.Inactive;
    }

    protected override void LateUpdate()
    {
        seen = aircraft.CurrentState.Value;
        var delta = World.Clock.Delta;
        if (delta <= 0)
            return;

        var soon = 1 - MathF.Exp(-delta / TurnsIn);
        pace = Vector3.Lerp(pace, (Position - before) / delta, soon);
        before = Position;
        heading += MathF.IEEERemainder(YawOf(Object) - heading, 360) * soon;

        var turn = Rotations.FromEuler(new(0, heading, 0));
        var way = Vector3.Transform(pace, Quaternion.Conjugate(turn));
        body.LocalRotation = Rotations.FromEuler(new(way.Z * Lean, heading - YawOf(Object), -way.X * Lean));
        rotor.LocalRotation *= Rotations.FromEuler(new(0, RotorSpeed * delta, 0));
        tailRotor.LocalRotation *= Rotations.FromEuler(new(TailRotorSpeed * delta, 0, 0));
        BlowDust(delta);
    }

    private void BlowDust(float delta)
    {
        if ((dustIn -= delta) > 0 || frame.Position.Y > aircraft.Data.Height + 1)
            return;

        dustIn = 0.05f;
        var (x, z) = MathF.SinCos(World.Random.Range(0, MathF.Tau));
        var away = new Vector3(x, 0.1f, z);
        World.View.Sparks.Throw(frame.Position.Flat() + away * 1.4f, away, Downwash);
    }

    private SceneObject Add(Model model, Vector3 place)
    {
        var part = body.AddChild(model.Name);
        part.LocalPosition = place;
        part.Add(new ModelView { Model = model });
        return part;
    }

    private WeaponVisual AddGun(Vector3 place)
    {
        var mount = body.AddChild("mount");
        mount.LocalPosition = place;
        var gun = mount.AddChild("gun");
        gun.Add(new ModelView { Model = AircraftModel.Gun });
        var muzzle = gun.AddChild(Guns.Muzzle);
        muzzle.LocalPosition = new(0, 0, 1);
        return gun.Add(new WeaponVisual { Muzzle = muzzle, Feel = World.Assets.Get<WeaponFeel>("aircraft_gun") });
    }

    private static float YawOf(SceneObject turned) => float.RadiansToDegrees(MathF.Atan2(turned.Forward.X, turned.Forward.Z));
}
