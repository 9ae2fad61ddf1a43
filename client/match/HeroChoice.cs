using Borvane.Animation;
using Borvane.Animation.Generated;
using Borvane.Client.Characters;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Match;

/// <summary>Shows the heroes with whom one can begin side by side, a key for each, whenever the player has no character.</summary>
public sealed class HeroChoice : Component
{
    private const float Apart = 1.5f;
    private const float EyeLevel = 1.05f;

    private readonly List<CharacterItemData> heroes = [];
    private readonly List<Animator> figures = [];
    private PlayerManager players = null!;
    private SceneObject stage = null!;

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        heroes.AddRange(World.Assets.All<CharacterItemData>().Where(hero => hero.ItemCollection.CollectionType == CollectionType.StarterHero));
        heroes.Sort((one, other) => one.HeroClass.CompareTo(other.HeroClass));
        stage = Object.AddChild("stage");
        for (var i = 0; i < heroes.Count; i++)
            AddHero(i);

        var shot = stage.AddChild("shot");
        shot.LocalPosition = new(0, EyeLevel, 0);
        shot.Add(new VirtualCamera { Priority = 1, Pitch = 8, Distance = 5.6f, FieldOfView = 40 });
        players.PlayerEntity.Listen(this, player => Show(player is null));
    }

    protected override void Update()
    {
        for (var i = 0; stage.IsActive && i < heroes.Count; i++)
        {
            if (World.Input.Keyboard.IsPressed(Key.D1 + i))
                ServiceLocator.Resolve<Skirmish>().Play(heroes[i].Id);
        }
    }

    private void Show(bool isShown)
    {
        stage.IsActive = isShown;
        foreach (var figure in figures)
            figure.SetTrigger(MenuCharacterAnimatorParameterHash.ANIMATOR_TRIGGER_PARAM_TRIGGER_STAND);
    }

    private void AddHero(int place)
    {
        var hero = heroes[place];
        var figure = stage.AddChild(hero.Id);
        figure.Layer = Layer.Character;
        figure.LocalPosition = new((place - (heroes.Count - 1) / 2f) * Apart, 0, 0);
        figure.LocalRotation = Rotations.Look(-Vector3.UnitZ);
        if (Heroes.FindCloseUp(hero.CharacterId.Id) is not { } model)
            return;

        figure.Add(new ModelView { Model = model });
        figure.Add(new WorldText { Text = $"{place + 1}  {World.Translations[hero.NameLocalizationKey]}", Size = 22, Lift = 18 });
        figures.Add(figure.Add(new Animator { Controller = CharacterAnimations.Menu }));
    }
}
