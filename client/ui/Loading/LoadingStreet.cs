using Borvane.Animation;
using Borvane.Client.Match.Characters;
using Borvane.Client.Match.Weapons;
using Borvane.Game.Combat;
using Borvane.Game.Match.Maps;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;

namespace Borvane.Client.Ui;

/// <summary>The picture behind the loading screen: heroes who run down a street of the village, caught in mid-stride.</summary>
public static class LoadingStreet
{
    private const float Size = 60;

    /// <summary>Far from every map, because the next map is loaded before the loading screen has gone.</summary>
    private static readonly Vector3 Place = new(2000, 0, 0);

    /// <summary>
    /// The heroes, their guns, their places, the degrees that they are turned, and how many seconds they are into their stride.
    /// </summary>
    private static readonly (string Hero, string Gun, Vector3 Place, float Turn, float Stride)[] Runners =
    [
        ("bandido", "machinegun_light", new(-3.3f, 0, 3.2f), 170, 0.1f),
        ("outlaw", "shotgun_sawedoff", new(-1.9f, 0, 1.5f), 172, 0.42f),
        ("ruby", "pistol_revolver", new(0, 0, 0), 182, 0.2f),
        ("warrior", "assaultrifle_semiauto", new(2.1f, 0, 1.3f), 190, 0.5f),
        ("cyber", "sniperrifle_marker", new(3.2f, 0, 2.6f), 194, 0.3f),
    ];

    private static readonly MapPiece[] Pieces =
    [
        new House { At = new(-8.5f, 6), Yaw = 270, Variant = 3 },
        new House { At = new(8.5f, 6.5f), Yaw = 90, Variant = 0 },
        new House { At = new(-9, 18), Yaw = 270, Variant = 4 },
        new House { At = new(9, 19), Yaw = 90, Variant = 1 },
        new Windmill { At = new(1, 27) },
        new Lantern { At = new(3.9f, 4.6f) },
        new Barrel { At = new(4.3f, 2.4f) },
        new Crate { At = new(-4.5f, 4.4f) },
        new Fence { Points = [new(5, 0.6f), new(9, 0.4f)] },
        new Tree { At = new(-6, 25) },
        new Tree { At = new(8, 27) },
    ];

    private static readonly Lazy<Model> Ground = new(() => new("Street", LayGround().Build()));

    private static readonly Lazy<(Vector3 Place, Model Model)[]> Grass = new(() =>
        [.. LayGround().GrassSquares().Where(IsNear).Select(place => (place, new Model("Grass", LayGround().BuildGrass(place))))]);

    public static void AddTo(SceneObject place)
    {
        Parallel.ForEach(Pieces, piece => piece.Prepare());
        Parallel.ForEach(Runners, runner => HeroModels.FindCloseUp(runner.Hero));
        var street = place.AddChild("street");
        street.LocalPosition = Place;
        foreach (var piece in Pieces)
            piece.Build(isSeen: true).SetParent(street, ParentMode.KeepLocal);

        street.Add(new ModelView { Model = Ground.Value, CastsShadow = false });
        foreach (var (square, model) in Grass.Value)
            Put(street.AddChild("grass"), square).Add(new ModelView { Model = model, IsDetail = true, CastsShadow = false });

        foreach (var (hero, gun, spot, turn, stride) in Runners)
            Make(Put(street.AddChild(hero), spot), hero, gun, stride).LocalRotation = Rotations.FromEuler(new(0, turn, 0));

        // Drawn before all other cameras: it hides the match until that is ready.
        var camera = Put(street.AddChild("camera"), new(0, 1.35f, -5.6f)).Add(new Camera { FieldOfView = 42, Order = -1, HidesOthers = true });
        camera.LookAt(Place + new Vector3(0, 1.15f, 0));
    }

    private static GroundBuilder LayGround() => new GroundBuilder(Size).Path(GroundKind.Earth, 7, new(0, -Size / 2), new(0, Size / 2));

    private static bool IsNear(Vector3 place) => place is { X: > -15 and < 15, Z: > -10 and < 15 };

    private static SceneObject Put(SceneObject placed, Vector3 place)
    {
        placed.LocalPosition = place;
        return placed;
    }

    private static SceneObject Make(SceneObject figure, string hero, string gun, float stride)
    {
        var view = figure.Add(new ModelView { Model = HeroModels.FindCloseUp(hero)!, IsOutlined = true });
        view.PlaceAt(Body.RightWeaponPivot).Add(new ModelView { Model = Guns.Find(gun, WeaponRarity.Normal)! });
        var animator = new Animator { Controller = CharacterAnimations.TwoHanded, View = view };
        animator.SetBool(ANIMATOR_BOOL_PARAM_IS_MOVING, true);
        animator.SetFloat(ANIMATOR_FLOAT_PARAM_VERTICAL_MOVEMENT, 1);
        animator.SetFloat(ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER, 5);
        animator.Advance(0.5f);
        animator.Advance(stride);
        return figure;
    }
}
