using Borvane.Animation;
using Borvane.Client.Match.Characters;
using Borvane.Game.Core;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;

namespace Borvane.Client.Match.Phases;

/// <summary>
/// Shows the player's hero in front of the fountain, beside the results. It cheers after a victory and shakes its head after a
/// defeat. It is a figure of its own, as the characters of the match are gone by then.
/// </summary>
public sealed class FinalBow : Component
{
    private const float EyeHeight = 1.05f;

    /// <summary>How far the hero stands left of the middle, as a part of the screen's width.</summary>
    private const float Aside = 0.2f;

    private static readonly Vector3 Square = new(0, 0, -10.2f);

    private VirtualCamera eye = null!;
    private SceneObject? figure;

    /// <summary>Stays inactive until <see cref="Begin"/> is called.</summary>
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
        eye = Object.AddChild("eye").Add(new VirtualCamera { Priority = 6, Pitch = 4, Distance = 5, FieldOfView = 36, IsCut = true });

    protected override void LateUpdate()
    {
        var seen = World.View.ScreenSize;
        var width = 2 * eye.Distance * MathF.Tan(float.DegreesToRadians(eye.FieldOfView / 2)) * seen.X / seen.Y;
        eye.Object.LocalPosition = new(width * Aside, EyeHeight, 0);
    }
}
