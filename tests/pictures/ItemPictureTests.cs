using Borvane.Client.Match.Characters;
using Borvane.Client.Match.Weapons;
using Borvane.Client.Ui.Pictures;
using Borvane.Desktop;
using Borvane.Engine;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Tests.Pictures;

[Collection("Window")]
public sealed class ItemPictureTests(TestWindow screen)
{
    [Fact]
    public void Every_item_has_a_picture_of_its_own_model() => screen.Run((window, world) =>
    {
        var items = world.Run(() => world.Assets.All<ItemData>().ToArray());
        Assert.Empty(items.Where(item => ItemPictures.Find(item) is null).Select(item => item.Id));
        var itemPictures = items.Select(item => ItemPictures.Find(item)!).Distinct().ToArray();
        Show(window, world, "pictures-items", itemPictures, new(76, 76), 11);

        var heroes = HeroModels.Names.Select(name => FighterPictures.FindBust(name)!).ToArray();
        Show(window, world, "pictures-heroes", heroes, new(118, 107), 7);

        var guns = from family in Guns.FamilyNames from rarity in Enum.GetValues<WeaponRarity>() select FighterPictures.FindGun(family, rarity)!;
        Show(window, world, "pictures-weapons", [.. guns], new(170, 85), 5);
    });

    private static void Show(GameWindow window, World world, string name, ModelPicture[] pictures, Vector2 size, int columns)
    {
        world.View.Quality = 0;
        var wall = world.Run(() => world.Place(new SceneObject("wall")).Add(new Wall { Pictures = pictures, PictureSize = size, Columns = columns }));
        for (var frame = 0; frame <= pictures.Length; frame++)
            window.Step(0);

        var colorAt = TestWindow.Shoot(window, name);
        var scale = world.View.Screen.Scale;
        for (var i = 0; i < pictures.Length; i++)
        {
            var seen = Enumerable.Range(-9, 19).Any(x => colorAt((wall.PlaceOf(i) + new Vector2(size.X * x / 20, 0)) * scale) != Wall.Background);
            Assert.True(seen, $"Picture {i} of {name} is empty.");
        }

        world.Run(() => wall.Object.Destroy());
        world.Step(0);
    }

    private sealed class Wall : Component
    {
        public static readonly Color Background = Color.Hex(0x3A5FA8);

        public required ModelPicture[] Pictures { get; init; }

        public required Vector2 PictureSize { get; init; }

        public required int Columns { get; init; }

        public Vector2 PlaceOf(int picture) => new Vector2(picture % Columns + 0.5f, 0) * PictureSize + new Vector2(10, 710 - (picture / Columns + 0.5f) * PictureSize.Y);

        protected override void Update()
        {
            World.View.Screen.Box(World.View.Screen.Size / 2, World.View.Screen.Size, 0, Background);
            for (var i = 0; i < Pictures.Length; i++)
                World.View.Screen.Show(Pictures[i], PlaceOf(i), PictureSize);
        }
    }
}
