using Borvane.Client.Av;
using Borvane.Client.Match.Aim;
using Borvane.Client.Match.Aircraft;
using Borvane.Client.Match.Cameras;
using Borvane.Client.Match.Hud;
using Borvane.Client.Match.Noise;
using Borvane.Client.Match.Overlays;
using Borvane.Client.Match.Shots;
using Borvane.Client.Ui;
using Borvane.Client.Ui.Look;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match;

/// <summary>Adds everything that shows a match to its player or makes it heard: cameras, shots, aim, HUD and sounds.</summary>
public static class MatchPicture
{
    private const int Unseen = Layer.Mask.Invisible | Layer.Mask.NoXray;

    public static void AddTo(Scene scene)
    {
        AddCameras(scene);
        scene.Place("shots").Add(new ProjectileViews());
        scene.Place("hangar").Add(new Hangar());
        scene.Place("noise").Add(new NoiseSystemBehaviour { NoiseEvent = scene.World.Assets.Get<NoiseEvent>("noise_event") });
        scene.Place("aim").Add(new AimLine());
        scene.Place("throw").Add(new ThrowAim());
        scene.Place("roofs").Add(new OpenRoof { Followed = () => ServiceLocator.Resolve<PlayerManager>().PlayedOrWatched?.Object });
        MatchHud.AddTo(scene);
        ClientAudio.AddMatch(scene);
        AddOverlay(scene);
    }

    public static void AddRing(Scene scene)
    {
        scene.Place("storm").Add(new ShrinkingRingView());
        var screen = scene.Place("storm warning").Add(new ScreenRoot { Order = -9, HasSelection = false });
        screen.Add(new ShrinkingRingIndicatorView { Width = Length.Fill, Height = Length.Fill });
        screen.Add(new ShrinkingRingPanelView { Width = Length.Fill, Height = Length.Fill });
    }

    /// <summary>Adds the debug overlay for developers.</summary>
    private static void AddOverlay(Scene scene)
    {
        var overlay = scene.Place("overlay");
        var root = overlay.AddChild("readings");
        root.AddChild("prediction").Add(new PredictionReadout());
        root.AddChild("abilities").Add(new AbilityReadout());
        root.AddChild("shapes").Add(new ShapeOutlines());
        root.AddChild("console").Add(new DebugConsole());
        var picture = root.AddChild("picture").Add(new ScreenRoot { HasSelection = false }).Add(new Column { Anchor = At.Left, Offset = new(20, -40) });
        var rate = picture.AddLabel(TextStyle.Note);
        rate.Object.Add(new FpsCounter { Text = rate, DisplayMode = FpsCounter.Modes.InstantAndMovingAverage });
        var resolution = picture.AddLabel(TextStyle.Note);
        resolution.Object.Add(new ResolutionUi { ResolutionText = resolution });
        overlay.Add(new NetworkHud { Root = root });
    }

    private static void AddCameras(Scene scene)
    {
        var eye = scene.Place("camera");
        eye.Add(new Camera { LayerMask = ~Unseen });
        eye.Add(new CameraBrain());

        var player = scene.Place("player camera");
        var playerCamera = player.Add(new PlayerCamera
        {
            ZoomAttribute = scene.World.Assets.Get<AttributeScriptableObject>("Zoom"),
            MatchCamera = player.Add(new VirtualCamera()),
        });
        var spectator = scene.Place("spectate camera");
        var spectateCamera = spectator.Add(new SpectateCamera { MatchCamera = spectator.Add(new VirtualCamera()) });
        scene.Place("cameras").Add(new CameraManager { PlayerCamera = playerCamera, SpectateCamera = spectateCamera });
    }
}
