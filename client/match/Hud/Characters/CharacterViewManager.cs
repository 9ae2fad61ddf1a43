using Borvane.Client.Flow.State;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Hud;

/// <summary>Keeps a name with bars over every living character, from the start of the fight to its end.</summary>
public sealed class CharacterViewManager : Component
{
    private const bool INITIAL_OPPONENT_HP_ARMOUR_BAR_ENABLED = true;

    private readonly Dictionary<PlayerEntity, CharacterView> characterViewCollection = [];
    private readonly Stack<CharacterView> idle = new();
    private readonly CompositeDisposable disposables = [];
    private PlayerManager playerManager = null!;
    private ReactiveCollection<PlayerEntity> characters = [];

    /// <summary>The part of the screen that holds the names.</summary>
    public required Widget ParentRectArea { get; init; }

    public Area ParentRect => ParentRectArea.Area;

    /// <summary>Whether opponents show their bars as well as their names.</summary>
    public ReactiveProperty<bool> OpponentHpArmourBarEnabled { get; } = new(INITIAL_OPPONENT_HP_ARMOUR_BAR_ENABLED);

    public IReadOnlyCollection<CharacterView> Views => characterViewCollection.Values;

    public void AddCharacterView(PlayerEntity playerEntity)
    {
        if (characterViewCollection.ContainsKey(playerEntity))
            return;

        if (!idle.TryPop(out var view))
            view = CharacterView.AddTo(ParentRectArea);

        characterViewCollection[playerEntity] = view;
        view.Object.IsActive = true;
        view.InitData(playerEntity);
        view.Plate.HasBars = IsPlayerHpArmourBarEnabled(playerEntity, OpponentHpArmourBarEnabled.Value);
    }

    public void RemoveCharacterView(PlayerEntity playerEntity)
    {
        if (!characterViewCollection.Remove(playerEntity, out var view) || view.IsDestroyed)
            return;

        view.Object.IsActive = false;
        idle.Push(view);
    }

    public void ShowHpArmourBar(bool opponentHpArmourBarEnabled)
    {
        foreach (var (player, view) in characterViewCollection)
            view.Plate.HasBars = IsPlayerHpArmourBarEnabled(player, opponentHpArmourBarEnabled);
    }

    public bool IsPlayerHpArmourBarEnabled(PlayerEntity playerEntity, bool opponentHpArmourBarEnabled) =>
        opponentHpArmourBarEnabled || playerEntity == playerManager.TrackedEntity.Value;

    /// <summary>Whether another character is visible in a part of the screen.</summary>
    public bool HasOthersIn(in Area area)
    {
        foreach (var view in characterViewCollection.Values)
        {
            if (view.IsShown && view.Plate.Object.IsActive && view.Target != playerManager.TrackedEntity.Value && area.Overlaps(view.Body))
                return true;
        }

        return false;
    }

    protected override void Created() => ServiceLocator.Register(this);

    protected override void Started()
    {
        if (!ServiceLocator.TryResolve(out playerManager!))
            return;

        var state = ServiceLocator.Resolve<IClientStateMachine>().State;
        state.CombineLatest(playerManager.TrackedEntity, static (present, tracked) => present.IsMatchActive() && tracked is not null)
            .Where(isReady => isReady)
            .Take(1)
            .Listen(this, disposables, _ => Initialize());
        state.Where(present => present.IsInPostMatch()).Listen(this, disposables, _ => Cleanup());
        OpponentHpArmourBarEnabled.CombineLatest(playerManager.TrackedEntity, static (isEnabled, _) => isEnabled)
            .Listen(this, disposables, ShowHpArmourBar);
    }

    protected override void Destroyed()
    {
        ServiceLocator.Unregister(this);
        disposables.Dispose();
    }

    private void Initialize()
    {
        characters = ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances;
        characters.Removed.Listen(this, disposables, removed => RemoveCharacterView(removed.Value));

        // After the cameras have moved, as the places on the screen depend on them.
        World.ViewUpdates.Listen(this, disposables, Follow);
    }

    private void Cleanup()
    {
        disposables.Clear();
        foreach (var player in characterViewCollection.Keys.ToArray())
            RemoveCharacterView(player);
    }

    private void Follow(float delta)
    {
        if (World.View.MainCamera is not { } camera || playerManager.TrackedEntity.Value is not { } tracked)
            return;

        foreach (var character in characters)
        {
            if (character.IsAlive.Value)
                AddCharacterView(character);
            else
                RemoveCharacterView(character);
        }

        foreach (var view in characterViewCollection.Values)
            view.Follow(camera, tracked, delta);
    }
}
