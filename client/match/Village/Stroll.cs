using Borvane.Animation;
using Borvane.Client.Match.Cameras;
using Borvane.Client.Match.Characters;
using Borvane.Client.Match.Weapons;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match.Maps;

namespace Borvane.Client.Match.Village;

/// <summary>The village on a quiet day: a dozen heroes stroll about, and a camera follows one of them.</summary>
public static class Stroll
{
    private static readonly string[] Strollers =
        ["bandido", "cyber", "guardian", "ruby", "detective", "chao", "maiden", "warrior", "santiago", "mohawk", "officer", "raja"];

    public static readonly SceneTemplate Scene = new("Stroll", Build);

    private static void Build(Scene scene)
    {
        MapScene.Build(scene, MapScene.Village.Name);
        Parallel.ForEach(Strollers, hero => HeroModels.Find(hero));
        var heroes = Strollers.Select((hero, place) => scene.Place(Make(hero, place))).ToArray();
        var camera = scene.Place("Camera");
        camera.Add(new Camera());
        camera.Add(new CameraBrain());
        scene.Place("View").Add(new MapCamera { Followed = heroes[0] });
    }

    private static SceneObject Make(string hero, int place)
    {
        // In a ring around the fountain.
        var away = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(new(0, (place + 0.4f) * 360 / Strollers.Length, 0)));
        var figure = new SceneObject(hero) { Layer = Layer.Character, LocalPosition = away * 4.4f, LocalRotation = Rotations.Look(away) };
        figure.Add(new CapsuleMover { Radius = 0.4f, Height = 1.8f, Center = new(0, 0.9f, 0) });
        figure.Add(new NavigationAgent { Speed = 4.5f });
        figure.Add(new Wanderer());
        figure.Add(new UnderRoof());
        var view = figure.Add(new ModelView { Model = HeroModels.Find(hero)!, IsOutlined = true });
        view.PlaceAt(Body.RightWeaponPivot).Add(new ModelView { Model = Guns.Find("assaultrifle_fullauto", WeaponRarity.Normal)! });
        figure.Add(new Animator { Controller = CharacterAnimations.TwoHanded });
        figure.Add(new WandererLegs());
        figure.Add(new KeptInSight());
        return figure;
    }
}
