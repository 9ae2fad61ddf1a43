using Borvane.Client.Flow.State;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows numbers for damage that the player's team deals or takes, and for healing. Spectators see none.</summary>
public sealed class TextIndicatorSpawner : Component
{
    /// <summary>Pixels beyond the edge of the screen within which a character still counts as visible.</summary>
    private const float BOUND_OFFSET = 10;

    private readonly Dictionary<AbilitySystemCharacter, IndicatorAutoQueue> indicatorQueues = [];
    private readonly Stack<TextIndicatorAnimation> idle = new();
    private PlayerManager? playerManager;
    private IReadOnlyReactiveProperty<ClientState>? state;
    private int shown;
    private int row;
    private double shownAt;

    public required DamageEvent DamageEvent { get; init; }

    public required HealEvent HealEvent { get; init; }

    /// <summary>The part of the screen that holds the numbers.</summary>
    public required Widget ParentRectArea { get; init; }

    /// <summary>How far above a character's feet numbers start, as a part of the screen's height.</summary>
    public float Offset { get; init; } = 0.04f;

    /// <summary>Seconds between two numbers of one character.</summary>
    public float MinimalDelay { get; init; } = 0.5f;

    /// <summary>Whether a hit through armour shows two numbers, and not the sum.</summary>
    public bool ShowBothArmourAndHpDamage { get; init; }

    internal bool IsPlayerAlive => playerManager?.PlayerEntity.Value is { IsDestroyed: false, IsAlive.Value: true };

    private bool IsShowing => IsPlayerAlive && state!.Value == ClientState.InGame;

    public void HandleDamage(DamageEventContext context)
    {
        if (!IsShowing || context.Target is not { IsDestroyed: false } target || !ShowDamageForDamageEventTargetOrSource(context))
            return;

        var health = target.Object == playerManager!.PlayerEntity.Value!.Object ? DamageIndicatorType.NormalSelf : DamageIndicatorType.NormalTarget;
        if (context.Damage <= 0)
        {
            AddEvent(health, context.HealthDamage, target);
            return;
        }

        if (context.CriticalMultiplier > 1)
        {
            AddEvent(DamageIndicatorType.Critical, context.Damage, target);
            return;
        }

        if (context.ArmourDamage > 0)
        {
            AddEvent(DamageIndicatorType.Armour, ShowBothArmourAndHpDamage ? context.ArmourDamage : context.Damage, target);
            if (!ShowBothArmourAndHpDamage)
                return;
        }

        if (context.HealthDamage > 0)
            AddEvent(health, context.HealthDamage, target);
    }

    /// <summary>Ignores characters that the player can't see, as the number would reveal them.</summary>
    public void HandleHeal(HealEventContext context)
    {
        if (IsShowing && context.Target is { IsDestroyed: false } target && target.Get<PlayerEntity>() is not { CharacterVisibility.IsVisible: false })
            AddEvent(DamageIndicatorType.Healing, context.HealValue, target);
    }

    /// <summary>Whether the player or the player's team deals or takes the damage.</summary>
    public bool ShowDamageForDamageEventTargetOrSource(DamageEventContext context)
    {
        if (playerManager?.PlayerEntity.Value is not { } player)
            return false;

        return context.Target?.Object == player.Object || context.Source?.Object == player.Object
            || IsOfTeam(context.Target, player) || IsOfTeam(context.Source, player);
    }

    public void AddEvent(DamageIndicatorType type, float amount, AbilitySystemCharacter target)
    {
        var data = new IndicatorEventData(type, (int)Math.Round((double)amount, MidpointRounding.ToEven));
        if (indicatorQueues.TryGetValue(target, out var queue))
        {
            queue.Enqueue(data);
            return;
        }

        queue = new IndicatorAutoQueue(this, target);
        queue.Enqueue(data);
        indicatorQueues.Add(target, queue);
        queue.StartDequeue(MinimalDelay);
        if (target.Get<PlayerEntity>() is { } player)
            player.IsAlive.Where(isAlive => !isAlive).Listen(this, queue.Disposables, _ => ShowLast(player, data));
    }

    /// <summary>Pixels from the lower left.</summary>
    public Vector2 GetScreenPosition(Vector3 position)
    {
        var seen = World.View.MainCamera?.WorldToViewport(position) ?? default;
        return new Vector2(seen.X, seen.Y + Offset) * ParentRectArea.Area.Size;
    }

    public bool IsInScreen(Vector3 position)
    {
        var place = GetScreenPosition(position);
        var size = ParentRectArea.Area.Size;
        return place.X >= -BOUND_OFFSET && place.Y >= -BOUND_OFFSET && place.X <= size.X + BOUND_OFFSET && place.Y <= size.Y + BOUND_OFFSET;
    }

    public TextIndicatorAnimation SpawnIndicator()
    {
        if (!idle.TryPop(out var number))
            number = ParentRectArea.Add(new TextIndicatorAnimation { Anchor = At.BottomLeft, Pivot = At.BottomLeft }, "number");

        // Numbers of pellets that hit at the same time are placed below each other.
        row = World.Clock.Time == shownAt ? row + 1 : 0;
        shownAt = World.Clock.Time;
        number.Beside = new(60 + shown++ % 2 * 28, row / 2 * -22);
        number.Object.IsActive = true;
        return number;
    }

    /// <summary>Drops all waiting numbers when the player has died or the match is over. Visible ones play to the end.</summary>
    public void OnCharacterDie() => ReleaseAllIndicatorObjects();

    public void ReleaseAllIndicatorObjects()
    {
        foreach (var queue in indicatorQueues.Values)
            queue.Disposables.Dispose();

        indicatorQueues.Clear();
    }

    internal void Release(TextIndicatorAnimation number)
    {
        number.Object.IsActive = false;
        idle.Push(number);
    }

    protected override void Started()
    {
        if (!ServiceLocator.TryResolve(out playerManager) || !ServiceLocator.TryResolve<IClientStateMachine>(out var machine))
        {
            Log.Error("Scene not ready", this);
            return;
        }

        state = machine!.State;
        DamageEvent.OnClientTrigger += HandleDamage;
        HealEvent.OnClientTrigger += HandleHeal;
        playerManager!.PlayerEntity.WhereNotNull()
            .Select(player => player.IsAlive)
            .Switch()
            .CombineLatest(state, static (isAlive, present) => !isAlive || present.IsInPostMatch())
            .WhereTrue()
            .Listen(this, _ => OnCharacterDie());
    }

    protected override void Destroyed()
    {
        DamageEvent.OnClientTrigger -= HandleDamage;
        HealEvent.OnClientTrigger -= HandleHeal;
        ReleaseAllIndicatorObjects();
    }

    private static bool IsOfTeam(AbilitySystemCharacter? character, PlayerEntity player) =>
        character?.Get<IWeaponUserEntity>() is { } user && user.TeamId.Value == player.TeamId.Value;

    /// <summary>Drops the waiting numbers of a dead character, and shows the one that started its queue where it fell.</summary>
    private void ShowLast(PlayerEntity player, IndicatorEventData first)
    {
        if (indicatorQueues.Remove(player.AbilitySystemCharacter, out var queue))
            queue.Disposables.Dispose();

        if (!IsPlayerAlive || first.IndicatorType is DamageIndicatorType.Armour or DamageIndicatorType.Healing)
            return;

        var number = SpawnIndicator();
        number.SetData(first.IndicatorType, first.Amount, player.GraphicalObject.Position, this);
        number.PlayAnimation(Release);
    }
}
