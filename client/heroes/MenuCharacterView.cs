using Borvane.Animation;
using Borvane.Client.Match.Characters;
using Borvane.Client.Ui;
using Borvane.Game.Core;
using static Borvane.Animation.Generated.MenuCharacterAnimatorParameterHash;

namespace Borvane.Client.Heroes;

/// <summary>The hero whose figure is shown; null while none is chosen.</summary>
public sealed class MenuCharacterViewModel(IReadOnlyReactiveProperty<CharacterItemData?> characterItemData)
{
    public IReadOnlyReactiveProperty<CharacterItemData?> CharacterItemData => characterItemData;
}

public enum MenuAnimationType
{
    Sit = 0,
    Stand = 1,
}

/// <summary>Shows the chosen hero, sitting or standing, where its object is.</summary>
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
            // The figure loses its pose while it is inactive, so it is made again.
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

        // The hero should already sit or stand when it becomes visible.
        animator.Advance(0.1f);
        animator.Advance(0.5f);
    }
}
