using Borvane.Game.Match;
using Borvane.Game.Match.Maps;

namespace Borvane.Client.Flow.Matchmaking;

/// <summary>
/// Shows the village from high above, with the Ring closing in as players join. Once the map of the match is loaded, that is
/// shown instead.
/// </summary>
public sealed class VillageFromAbove : Component
{
    private const float EyeHeight = 76;
    private const float FieldOfView = 40;

    /// <summary>The widest aspect ratio at which the end of the village isn't visible.</summary>
    private const float WidestPicture = 3;

    private const float WidestRing = 24;
    private const float NarrowestRing = 15;

    /// <summary>The village that is shown until the map of the match is loaded.</summary>
    public static readonly SceneTemplate Village = new("Village", scene => MapScene.Build(scene, MapScene.Village.Name, isWalked: false));

    private MatchMakingModel lobby = null!;
    private Camera eye = null!;
    private float radius = WidestRing * 2;
    private bool hasOwnVillage;

    public static void AddTo(Scene scene)
    {
        if (!scene.World.Options.HasGraphics)
            return;

        var eye = scene.Place("eye");
        eye.LocalPosition = new(0, EyeHeight, -10);
        eye.Add(new Camera { HidesOthers = true, FieldOfView = FieldOfView }).LookAt(new(0, 0, -1));
        eye.Add(new VillageFromAbove());
    }

    protected override void Created()
    {
        lobby = ServiceLocator.Resolve<MatchMakingModel>();
        eye = Get<Camera>()!;
        World.ViewUpdates.Listen(this, Show);
        if (World.Scenes.IsLoaded(MatchScenes.Map))
            return;

        World.Scenes.Load(Village.Name, SceneLoadMode.Additive);
        hasOwnVillage = true;
    }

    protected override void Update()
    {
        if (hasOwnVillage && World.Scenes.IsLoaded(MatchScenes.Map))
            Leave();
    }

    protected override void Destroyed()
    {
        World.View.Storm.IsVisible = false;
        if (hasOwnVillage)
            Leave();
    }

    private void Leave()
    {
        hasOwnVillage = false;
        World.Scenes.Unload(Village.Name);
    }

    private void Show(float delta)
    {
        var share = lobby.MaxPlayerCount.Value > 0 ? (float)lobby.PlayersMatched.Value / lobby.MaxPlayerCount.Value : 0;
        radius = float.Lerp(radius, float.Lerp(WidestRing, NarrowestRing, share), 1 - MathF.Exp(-2 * delta));

        var upright = MathF.Tan(FieldOfView * MathF.PI / 360) * MathF.Min(1, WidestPicture / eye.AspectRatio);
        eye.FieldOfView = MathF.Atan(upright) * 360 / MathF.PI;

        // The loading screen has its own camera, and no storm.
        var storm = World.View.Storm;
        storm.Center = Vector3.Zero;
        storm.Radius = radius;
        storm.IsVisible = World.View.MainCamera == eye;
    }
}
