using Borvane.Animation;
using Borvane.Client.Match.Characters;
using Borvane.Client.Match.Weapons;
using Borvane.Engine;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class HeroPictureTests(TestWindow screen)
{
    private static readonly Vector3 Sky = new(0, 60, 0);
    private static readonly Vector3 SouthRoad = new(-0.4f, 0, -22);

    /// <summary>Players recognize the twenty heroes by their heads, shoulders and hats.</summary>
    [Fact]
    public void No_two_heroes_look_alike_from_above() => screen.Run((window, world) =>
    {
        var names = HeroModels.Names.ToArray();
        using var stage = new Stage(world, new(0, 17, -12), new(0, 1, 0), 30, Sky);
        var places = names.Select((_, i) => new Vector3((i % 10 - 4.5f) * 1.5f, 0, (i / 10 - 0.5f) * -4.2f)).ToArray();
        for (var i = 0; i < names.Length; i++)
            stage.Add(HeroModels.Find(names[i])!, places[i], 180, "assaultrifle_fullauto");

        var colorAt = TestWindow.Shoot(window, "heroes-from-above");
        var looks = places.Select(place => Look(Sky + place, world.View.MainCamera!, colorAt)).ToArray();
        for (var i = 0; i < names.Length; i++)
        {
            for (var other = 0; other < i; other++)
            {
                var difference = looks[i].Zip(looks[other], Vector3.Distance).Average();
                Assert.True(difference > 0.13f, $"{names[i]} and {names[other]} differ only by {difference:0.000}.");
            }
        }
    });

    [Fact]
    public void All_heroes_can_be_drawn_up_close() => screen.Run((window, world) =>
    {
        using (var stage = new Stage(world, new(0, 5, -15), new(0, 0.8f, 0), 21, SouthRoad))
        {
            // Heroes of the two middle classes stand in front.
            var names = HeroModels.Names.ToArray();
            string[] rows = [.. names[..5], .. names[15..], .. names[5..15]];
            for (var i = 0; i < rows.Length; i++)
            {
                var place = i % 10 - 4.25f - i / 10 * 0.5f;
                var gun = i % 2 == 0 ? "assaultrifle_fullauto" : "pistol_revolver";
                stage.Add(HeroModels.FindCloseUp(rows[i])!, new(place * 0.88f, 0, 0.8f - i / 10 * 1.8f), 180 + place * 4, gun);
            }

            TestWindow.Shoot(window, "heroes");
        }

        using (var stage = new Stage(world, new(0.5f, 1.7f, -5.5f), new(0, 0.95f, 0), 24, SouthRoad))
        {
            stage.Add(HeroModels.FindCloseUp("ruby")!, default, 200, "pistol_revolver");
            TestWindow.Shoot(window, "hero-close-up");
        }

        using (var stage = new Stage(world, new(0, 5, -8), new(0, 0.8f, 0), 26, SouthRoad))
        {
            foreach (var (hero, i) in new[] { "outlaw", "maiden", "warrior", "bao" }.Select((hero, i) => (hero, i)))
            {
                var runner = stage.Add(HeroModels.Find(hero)!, new((i - 1.5f) * 1.5f, 0, 0), 110, "shotgun_semiauto");
                runner.SetBool(ANIMATOR_BOOL_PARAM_IS_MOVING, true);
                runner.SetFloat(ANIMATOR_FLOAT_PARAM_VERTICAL_MOVEMENT, 1);
                runner.SetFloat(ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER, 5);
                for (var frame = 0; frame < 30 + i * 7; frame++)
                    runner.Advance(1 / 60f);
            }

            TestWindow.Shoot(window, "heroes-running");
        }
    });

    [Fact]
    public void The_weapons_of_cheering_winners_do_not_pass_through_their_heads() => screen.Run((window, world) =>
    {
        var names = HeroModels.Names.ToArray();
        using var sheet = new PictureSheet(2, 5, 1280, 600);
        foreach (var gun in Guns.FamilyNames)
        {
            using var stage = new Stage(world, new(0, 3.5f, -22), new(0, 2.4f, 0), 17, Sky);
            world.View.Quality = 0;
            for (var i = 0; i < names.Length; i++)
            {
                var winner = stage.Add(HeroModels.Find(names[i])!, new((i % 10 - 4.5f) * 1.15f, i / 10 * 2.6f, 0), 180, gun);
                winner.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_VICTORY);
                for (var frame = 0; frame < 30 + i * 5; frame++)
                    winner.Advance(1 / 60f);

                // Checks points from the stock to the muzzle.
                var view = winner.View!;
                var held = view.PlaceAt(Body.RightWeaponPivot);
                var neck = view.Model.Skeleton!.Bones[Body.Head].Pivot;
                var face = view.Object.ToWorld(Vector3.Transform(neck + new Vector3(0, 0.2f, 0), view.Palette[Body.Head]));
                var nearest = Enumerable.Range(-3, 12).Min(step => Vector3.Distance(face, held.Position + held.Forward * step * 0.1f));
                Assert.True(nearest > 0.25f, $"{names[i]} holds {gun} {nearest:0.00} m from the middle of the face.");
            }

            sheet.Shoot(window, world.View.ScreenSize / 2);
        }

        sheet.Save("heroes-victory");
    });

    private static Vector3[] Look(Vector3 feet, Camera camera, Func<Vector2, Color> colorAt)
    {
        var points = new List<Vector3>();
        for (var height = 1.0f; height <= 1.9f; height += 0.15f)
        {
            for (var side = -0.3f; side <= 0.31f; side += 0.15f)
            {
                var seen = camera.WorldToScreen(feet + new Vector3(side, height, 0));
                var color = colorAt(new(seen.X, seen.Y)).ToVector();
                points.Add(new(color.X, color.Y, color.Z));
            }
        }

        return [.. points];
    }

    /// <summary>Borrows the camera for a place in the village, or for an empty floor above it.</summary>
    private sealed class Stage : IDisposable
    {
        private readonly World world;
        private readonly Vector3 place;
        private readonly SceneObject camera;
        private readonly (Vector3 Position, Quaternion Rotation, float View, int Layers) before;
        private readonly List<SceneObject> props = [];

        public Stage(World world, Vector3 eye, Vector3 target, float view, Vector3 place)
        {
            this.world = world;
            this.place = place;
            var main = world.View.MainCamera!;
            camera = main.Object;
            before = (camera.Position, camera.Rotation, main.FieldOfView, main.LayerMask);
            camera.Position = place + eye;
            main.LookAt(place + target);
            main.FieldOfView = view;
            main.LayerMask = ~Layer.Mask.Character;
            world.View.Quality = 2;
            if (place == SouthRoad)
            {
                Put(new Model("Focus"), default, 0).Add(new Focus { Metres = eye.Length() * 1.25f });
                return;
            }

            var floor = new MeshBuilder { Color = Color.Hex(0xC9BC9C) };
            floor.Box(new(0, -0.5f, 0), new(60, 1, 60));
            Put(new Model("Floor", floor.Build()), default, 0);
        }

        public Animator Add(Model hero, Vector3 place, float degrees, string gun)
        {
            var figure = Put(hero, place, degrees);
            var hand = figure.Get<ModelView>()!.PlaceAt(Body.RightWeaponPivot);
            hand.Add(new ModelView { Model = Guns.Find(gun, WeaponRarity.Normal)!, IsOutlined = true });
            var hold = gun.StartsWith("pistol", StringComparison.Ordinal) ? CharacterAnimations.OneHanded : CharacterAnimations.TwoHanded;
            return world.Run(() => figure.Add(new Animator { Controller = hold }));
        }

        public void Dispose()
        {
            foreach (var prop in props)
                prop.Destroy();

            var main = camera.Get<Camera>()!;
            (camera.Position, camera.Rotation, main.FieldOfView, main.LayerMask) = before;
            world.Step(0);
        }

        private SceneObject Put(Model model, Vector3 off, float degrees)
        {
            var put = new SceneObject(model.Name) { LocalPosition = place + off, LocalRotation = Rotations.FromEuler(new(0, degrees, 0)) };
            put.Add(new ModelView { Model = model, IsOutlined = degrees != 0 });
            props.Add(put);
            return world.Run(() => world.Place(put));
        }
    }

    private sealed class Focus : Component
    {
        public required float Metres { get; init; }

        protected override void Update() => World.View.Screen.Blur(Metres);
    }
}
