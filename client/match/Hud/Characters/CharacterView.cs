using Borvane.Client.Flow.State;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows the plate of one living character over its head while it is near enough.</summary>
public sealed class CharacterView : Component
{
    private const float HeadHeight = 2.1f;

    private static readonly Vector2 BodySize = new(56, 84);

    private readonly CompositeDisposable disposables = [];

    public required CharacterPlate Plate { get; init; }

    /// <summary>Shows how many moves the hero has left, if it has several.</summary>
    public required AbilityBarView AbilityBarView { get; init; }

    public required ArmourBreakEvent ArmourBreakEvent { get; init; }

    public PlayerEntity? Target { get; private set; }

    /// <summary>Whether the plate is shown: always for the followed character, for others while they live and are near.</summary>
    public bool IsShown { get; private set; }

    /// <summary>The area that the character roughly covers on the screen.</summary>
    public Area Body => new(Plate.Offset - BodySize with { X = BodySize.X / 2 }, BodySize);

    public static CharacterView AddTo(Widget screen)
    {
        var plate = new CharacterPlate { Anchor = At.BottomLeft, Pivot = At.Bottom };
        var view = screen.Object.AddChild("character");
        view.AddChild("plate").Add(plate);
        return view.Add(new CharacterView
        {
            Plate = plate,
            AbilityBarView = plate.Add(new AbilityBarView { Width = CharacterPlate.BarWidth, Height = 6, Anchor = At.Bottom }),
            ArmourBreakEvent = screen.World.Assets.Get<ArmourBreakEvent>("armour_break_event"),
        });
    }

    public void InitData(PlayerEntity target)
    {
        Cleanup();
        Target = target;
        IsShown = Plate.IsEnabled = false;
        Plate.Begin(target);
        target.CharacterVisibility.AddItemToHudVisualTarget(Plate.Object);
        target.CharacterVisibility.UpdateVisualLayers();
        ArmourBreakEvent.OnClientTrigger += OnArmourBreakEvent;

        var players = ServiceLocator.Resolve<PlayerManager>();
        players.TrackedEntity
            .CombineLatest(ServiceLocator.Resolve<IClientStateMachine>().State, static (tracked, state) => tracked is not null && state.IsMatchActive())
            .CombineLatest(target.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)!, static (isActive, _) => isActive)
            .Where(isActive => isActive)
            .Listen(this, disposables, _ => RefreshPlayerInfo());
    }

    /// <summary>Shows or hides the plate, and moves it to where the character is now.</summary>
    internal void Follow(Camera camera, PlayerEntity tracked, float delta)
    {
        if (Target is not { IsDestroyed: false } target)
            return;

        IsShown = Plate.IsEnabled = target == tracked || (target.Object.IsActive && target.IsAlive.Value && IsNear(target, tracked));
        AbilityBarView.IsEnabled = IsShown;
        Plate.Read(target, isFriend: target == tracked, delta);
        if (!IsShown)
            return;

        var seen = camera.WorldToViewport(target.GraphicalObject.Position + Vector3.UnitY * HeadHeight);
        Plate.Offset = new Vector2(seen.X, seen.Y) * World.View.Screen.Size;
    }

    protected override void Disabled() => Cleanup();

    private static bool IsNear(PlayerEntity target, PlayerEntity tracked) =>
        Vector3.DistanceSquared(target.Position, tracked.Position) <= Constants.VISUAL_CULL_DISTANCE_SQUARE;

    private void RefreshPlayerInfo() =>
        AbilityBarView.Initialize(Target!.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)?.Value, TeamUtility.IsFriendly(Target));

    private void OnArmourBreakEvent(ArmourBreakEventContext context)
    {
        if (context.IsBreak && IsShown && Target is { IsDestroyed: false } target && context.Target?.Object == target.Object)
            Plate.BreakArmour();
    }

    private void Cleanup()
    {
        disposables.Clear();
        ArmourBreakEvent.OnClientTrigger -= OnArmourBreakEvent;
        Target?.CharacterVisibility.RemoveItemFromHudVisualTarget(Plate.Object);
        Target = null;
        AbilityBarView.Cleanup();
    }
}
