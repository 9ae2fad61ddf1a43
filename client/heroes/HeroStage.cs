using Borvane.Client.Ui;

namespace Borvane.Client.Heroes;

/// <summary>Where a hero stands whose details are shown, and the camera that sees him with room at his side.</summary>
public sealed record HeroStage(MenuCharacterView CharacterView, VirtualCamera Camera)
{
    /// <summary>He is in focus, and the village behind him isn't.</summary>
    public const float SharpTo = 8;

    /// <summary>On the grass by the stalls, a few steps from the bench.</summary>
    private static readonly Vector3 Place = new(6, 0, -10);

    private const float Yaw = 20;

    /// <param name="stage">An object of its own in the village.</param>
    public static HeroStage AddTo(SceneObject stage)
    {
        stage.LocalPosition = Place;
        stage.LocalRotation = Rotations.FromEuler(new(0, Yaw, 0));
        var eye = stage.AddChild("eye");
        eye.LocalPosition = new(0.9f, 1, 0);
        return new(
            stage.AddChild("hero").Add(new MenuCharacterView { MenuAnimationType = MenuAnimationType.Stand }),
            MenuShot.AddTo(eye, distance: 5.7f, pitch: 3, fieldOfView: 28, Yaw));
    }
}
