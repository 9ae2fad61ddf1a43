using Borvane.Game.Core;

namespace Borvane.Game.Match.Maps;

/// <summary>Builds the scene of a map from its file: what is solid for everybody, what is seen where somebody looks.</summary>
public static class MapScene
{
    /// <summary>The village by the river.</summary>
    public static readonly SceneTemplate Village = new("Environment001_Greybox_EA", Build);

    private static void Build(Scene scene)
    {
        var world = scene.World;
        var map = world.Assets.Get<MapData>(scene.Name);
        var isSeen = world.Options.HasGraphics;
        // Until the first picture there is nothing else to do, so every core draws.
        if (isSeen)
            Parallel.ForEach(map.Pieces, piece => piece.Prepare());

        // Who charges runs through everybody else.
        world.Shapes.Layers.Set(Layer.CharacterIgnoreCharacter, Layer.Character, false);
        world.Shapes.Layers.Set(Layer.CharacterIgnoreCharacter, Layer.CharacterIgnoreCharacter, false);
        scene.Place("Navigation").Add(new NavigationSurface { Size = map.Field, Obstacles = Layer.Mask.Environment });
        foreach (var piece in map.Pieces)
            scene.Place(piece.Build(isSeen));

        if (isSeen)
            AddGround(scene, map);
    }

    private static void AddGround(Scene scene, MapData map)
    {
        var ground = new GroundBuilder(map.Size);
        foreach (var patch in map.Ground)
            patch.AddTo(ground);

        foreach (var piece in map.Pieces)
            piece.AddGround(ground);

        Show(scene, new Model("Ground", ground.Build()), default);
        foreach (var (place, grass) in ground.Grass())
            Show(scene, new Model("Grass", grass), place).IsDetail = true;
    }

    private static ModelView Show(Scene scene, Model model, Vector3 place)
    {
        var shown = scene.Place(model.Name);
        shown.Layer = Layer.Floor;
        shown.LocalPosition = place;
        return shown.Add(new ModelView { Model = model, CastsShadow = false });
    }
}
