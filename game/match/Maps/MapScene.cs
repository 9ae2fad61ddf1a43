using System.Collections.Concurrent;
using Borvane.Game.Core;

namespace Borvane.Game.Match.Maps;

/// <summary>Builds the scene of a map from its file. The models are left out where nothing is drawn.</summary>
public static class MapScene
{
    /// <summary>The village by the river.</summary>
    public static readonly SceneTemplate Village = new("Environment001_Greybox_EA", scene => Build(scene, scene.Name));

    // The ground of a map never changes, so a process builds it only once.
    private static readonly ConcurrentDictionary<(AssetCatalogue Content, string Name), Lazy<Ground>> Grounds = new();

    /// <summary>Builds the models of a map in the background, on every free core, before its scene is loaded.</summary>
    public static void DrawAhead(World world, string name)
    {
        var map = world.Assets.Get<MapData>(name);
        new Thread(Work) { IsBackground = true, Name = "map" }.Start();

        void Work()
        {
            Draw(map);
            _ = FindGround(world, map);
        }
    }

    /// <summary>Puts a map into any scene.</summary>
    /// <param name="isWalked">Whether characters have to find paths there.</param>
    public static void Build(Scene scene, string name, bool isWalked = true)
    {
        var world = scene.World;
        var map = world.Assets.Get<MapData>(name);
        var isSeen = world.Options.HasGraphics;
        // Nothing else can be done before the first frame, so every core builds models.
        if (isSeen)
            Draw(map);

        // A charging character runs through all others.
        world.Shapes.Layers.Set(Layer.CharacterIgnoreCharacter, Layer.Character, false);
        world.Shapes.Layers.Set(Layer.CharacterIgnoreCharacter, Layer.CharacterIgnoreCharacter, false);
        if (isWalked)
            scene.Place("Navigation").Add(new NavigationSurface { Size = map.Field, Obstacles = Layer.Mask.Environment });
        foreach (var piece in map.Pieces)
            scene.Place(piece.Build(isSeen));

        if (!isSeen)
            return;

        var ground = FindGround(world, map);
        var soil = scene.Place("Ground");
        soil.Layer = Layer.Floor;
        soil.Add(new ModelView { Model = ground.Soil, CastsShadow = false });
        soil.Add(new Lawn { Squares = ground.Grass });
    }

    private static void Draw(MapData map) => Parallel.ForEach(map.Pieces, piece => piece.Prepare());

    private static Ground FindGround(World world, MapData map) =>
        Grounds.GetOrAdd((world.Options.Content, map.AssetName), _ => new(() => LayGround(map))).Value;

    private static Ground LayGround(MapData map)
    {
        var builder = new GroundBuilder(map.Size);
        foreach (var patch in map.Ground)
            patch.AddTo(builder);

        foreach (var piece in map.Pieces)
            piece.AddGround(builder);

        return new(
            new Model("Ground", builder.Build()),
            [.. builder.GrassSquares().Select(place => new GrassSquare(place, new(() => new Model("Grass", builder.BuildGrass(place)))))]);
    }

    private sealed record Ground(Model Soil, GrassSquare[] Grass);
}
