using Borvane.Animation;
using Borvane.Client.Match.Characters;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using static Borvane.Animation.Generated.MenuCharacterAnimatorParameterHash;

namespace Borvane.Client.Heroes;

/// <summary>Whose figure is shown; none while nobody is chosen.</summary>
public sealed class MenuCharacterViewModel(IReadOnlyReactiveProperty<CharacterItemData?> characterItemData)
{
    public IReadOnlyReactiveProperty<CharacterItemData?> CharacterItemData => characterItemData;
}

public enum MenuAnimationType
{
    Sit = 0,
    Stand = 1,
}

/// <summary>Shows a hero as he sits or stands where its object is, and another one as soon as the player chooses him.</summary>
public sealed class MenuCharacterView : ReactiveView<MenuCharacterViewModel>
{
    private SceneObject? figure;
    private CharacterItemData? shown;

    public MenuAnimationType MenuAnimationType { get; init; }

    protected override void Created()
    {
        base.Created();
        WhenActivated((menu, group) =>
        {
            // Whoever was away has forgotten how he stood.
            shown = null;
            menu.CharacterItemData.WhereNotNull().Listen(this, group, Show);
        });
    }

    private void Show(CharacterItemData hero)
    {
        if (hero == shown || !World.Options.HasGraphics || HeroModels.FindCloseUp(hero.CharacterId.Id) is not { } model)
            return;

        shown = hero;
        figure?.Destroy();
        figure = Object.AddChild(hero.Id);
        figure.Layer = Layer.Character;
        figure.LocalRotation = Rotations.Look(-Vector3.UnitZ);
        var view = figure.Add(new ModelView { Model = model, IsOutlined = true });
        var animator = figure.Add(new Animator { Controller = CharacterAnimations.Menu, View = view });
        animator.SetTrigger(MenuAnimationType == MenuAnimationType.Sit ? ANIMATOR_TRIGGER_PARAM_TRIGGER_SIT : ANIMATOR_TRIGGER_PARAM_TRIGGER_STAND);

        // He sits there already when he comes into sight.
        animator.Advance(0.1f);
        animator.Advance(0.5f);
    }
}
