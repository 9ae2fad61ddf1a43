using Borvane.Animation;
using Borvane.Client.Match.Characters;
using Borvane.Game.Core;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;

namespace Borvane.Client.Match.Phases;

/// <summary>
/// The player's own hero before the fountain, beside the results: he jumps for joy when he has won, and else shakes his head. By
/// then the match with all its characters has gone.
/// </summary>
public sealed class FinalBow : Component
{
    private const float EyeHeight = 1.05f;

    /// <summary>Part of the picture's width that he stands left of its middle.</summary>
    private const float Aside = 0.2f;

    private static readonly Vector3 Square = new(0, 0, -10.2f);

    private VirtualCamera eye = null!;
    private SceneObject? figure;

    /// <summary>Away until he is asked for.</summary>
    public static FinalBow AddTo(Scene scene)
    {
        var place = scene.Place("final bow");
        place.LocalPosition = Square;
        place.IsActive = false;
        return place.Add(new FinalBow());
    }

    public void Begin(bool hasWon)
    {
        Object.IsActive = true;
        figure?.Destroy();
        if (!World.Options.HasGraphics
            || ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SelectedHeroCharacterItemData.Value is not { } hero
            || HeroModels.FindCloseUp(hero.CharacterId.Id) is not { } model)
            return;

        figure = Object.AddChild(hero.Id);
        figure.Layer = Layer.Character;
        figure.LocalRotation = Rotations.Look(-Vector3.UnitZ);
        var view = figure.Add(new ModelView { Model = model, IsOutlined = true });
        figure.Add(new Animator { Controller = CharacterAnimations.OneHanded, View = view })
            .SetTrigger(hasWon ? ANIMATOR_TRIGGER_PARAM_TRIGGER_VICTORY : ANIMATOR_TRIGGER_PARAM_TRIGGER_DEFEAT);
    }

    protected override void Created() =>
        eye = Object.AddChild("eye").Add(new VirtualCamera { Priority = 6, Pitch = 4, Distance = 5, FieldOfView = 36 });

    protected override void LateUpdate()
    {
        var seen = World.View.ScreenSize;
        var width = 2 * eye.Distance * MathF.Tan(float.DegreesToRadians(eye.FieldOfView / 2)) * seen.X / seen.Y;
        eye.Object.LocalPosition = new(width * Aside, EyeHeight, 0);
    }
}
