using Borvane.Client.Av;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Ui;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Match.Choice;

/// <summary>
/// Shows the heroes with whom one can begin side by side before each match. Each has a key; a click or a gamepad chooses too.
/// </summary>
public sealed class HeroChoice : Component
{
    private const float Apart = 1.42f;
    private const float EyeLevel = 0.98f;

    /// <summary>Metres from which the shot is taken, and those at which all would fit into a square picture.</summary>
    private const float Near = 8.4f;
    private const float Far = 12.4f;

    /// <summary>Metres behind the heroes that are still sharp.</summary>
    private const float SharpBehind = 2.1f;

    /// <summary>Whoever has just left a match with the same key has not chosen yet.</summary>
    private const float SecondsToLook = 0.6f;

    private readonly List<HeroOnStage> heroes = [];
    private ActionMap<InputAction> controls = null!;
    private SceneObject stage = null!;
    private VirtualCamera shot = null!;
    private int marked;
    private int heard;
    private bool isChosen;
    private float shownFor;

    public required MatchEntrance Entrance { get; init; }

    protected override void Started()
    {
        controls = ServiceLocator.Resolve<ActionMap<InputAction>>();
        stage = Object.AddChild("stage");
        var starters = World.Assets.All<CharacterItemData>()
            .Where(hero => hero.ItemCollection.CollectionType == CollectionType.StarterHero)
            .OrderBy(hero => hero.HeroClass)
            .ToArray();
        for (var i = 0; i < starters.Length; i++)
        {
            var figure = stage.AddChild(starters[i].Id);
            figure.LocalPosition = new((i - (starters.Length - 1) / 2f) * Apart, 0, 0);
            heroes.Add(figure.Add(new HeroOnStage { Hero = starters[i], Key = Key.D1 + i }));
        }

        var middle = stage.AddChild("shot");
        middle.LocalPosition = new(0, EyeLevel, 0);
        shot = middle.Add(new VirtualCamera { Priority = 1, Pitch = 5, Distance = Near, FieldOfView = 25 });
        World.Input.Offered.Listen(this, _ => Mark());
    }

    protected override void Update()
    {
        stage.IsActive = Entrance.IsAwaitingChoice && World.View.MainCamera is not null;
        shownFor = stage.IsActive ? shownFor + World.Clock.Delta : 0;
        if (!stage.IsActive || heroes.Count == 0)
            return;

        var picture = World.View.Screen.Size;
        shot.Distance = MathF.Max(Near, Far * picture.Y / picture.X);
        for (var i = 0; i < heroes.Count; i++)
            heroes[i].IsMarked = i == marked;

        if (marked != heard)
            Cue.Hover.Play();

        heard = marked;

        ShowWords();
        var mayChoose = isChosen && shownFor > SecondsToLook;
        isChosen = false;
        if (!mayChoose)
            return;

        Cue.Transition.Play();
        StarterLoadOut.Choose(heroes[marked].Hero);
        Entrance.Enter();
    }

    /// <summary>Follows keys, pointer and gamepad. What chooses a hero is taken, or he would come into the match firing.</summary>
    private void Mark()
    {
        if (!stage.IsActive)
            return;

        for (var i = 0; i < heroes.Count; i++)
        {
            if (!World.Input.Keyboard.IsPressed(heroes[i].Key))
                continue;

            marked = i;
            isChosen = true;
            World.Input.Keyboard.Take(heroes[i].Key);
        }

        if (controls.Buttons.IsPressed(InputAction.UIHorizontal))
            marked = Math.Clamp(marked + Math.Sign(controls[InputAction.UIHorizontal]), 0, heroes.Count - 1);

        var pointer = World.Input.Pointer;
        var pointed = heroes.FindIndex(hero => hero.IsPointedAt);
        var isClicked = pointer.Buttons.IsPressed(MouseButton.Left);
        if (pointed >= 0 && (pointer.Motion != Vector2.Zero || isClicked))
            marked = pointed;

        isChosen |= controls.Buttons.IsPressed(InputAction.UISubmit) || pointed >= 0 && isClicked;
        controls.Take(InputAction.UISubmit);
        pointer.Buttons.Take(MouseButton.Left);
    }

    private void ShowWords()
    {
        var screen = World.View.Screen;
        var words = World.Translations;
        var middle = screen.Size.X / 2;
        screen.Blur(shot.Distance + SharpBehind);
        Logo.Write(screen);
        screen.Write(words["ui_popup_welcome_description"], new(middle, screen.Size.Y - 130), 18, align: TextAlign.Center);
        screen.Write(heroes[marked].Skills, new(middle, 46), 17, align: TextAlign.Center);
        screen.Write(words[heroes[marked].Hero.DescriptionLocalizationKey], new(middle, 20), 17, Color.Hex(0xFFE9B8), TextAlign.Center);
    }
}
