using Borvane.Client.Ui;

namespace Borvane.Client.Heroes;

/// <summary>The place of a hero whose details are shown, and a camera that leaves room beside the hero.</summary>
public sealed record HeroStage(MenuCharacterView CharacterView, VirtualCamera Camera)
{
    /// <summary>Metres up to which the picture is sharp: the hero is, and the village behind isn't.</summary>
    public const float SharpTo = 8;

    /// <summary>On the grass by the stalls, a few steps from the bench.</summary>
    private static readonly Vector3 Place = new(6, 0, -10);

    private const float Yaw = 20;

    /// <param name="stage">An object in the village that is used only for this.</param>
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
