using Borvane.Client.Flow.State;
using Borvane.Client.Ui.Look;
using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>How full the bar of one move is: the part that can be used, and behind it the part that has recharged.</summary>
public readonly record struct SliderBarView(float TopLayer, float MidLayer);

/// <summary>Shows a bar for each move of a series, for the player's own hero or the spectated one.</summary>
public sealed class AbilityBarView : Widget
{
    private const float Gap = 3;

    private static readonly Color Hollow = Color.Hex(0x12172A).WithOpacity(0.85f);

    private MovementAbilitySpec? spec;
    private IReadOnlyReactiveProperty<ClientState>? state;
    private SliderBarView[] bars = [];
    private float flash;

    /// <summary>From the first move to the last.</summary>
    public IReadOnlyList<SliderBarView> Bars => bars;

    public bool IsAbilityReady { get; private set; }

    /// <summary>Shows bars if the hero is friendly and has several moves, and none otherwise.</summary>
    public void Initialize(AbilitySpec? abilitySpec, bool isTrackedPlayerFriendly)
    {
        Cleanup();
        if (!isTrackedPlayerFriendly || abilitySpec is not MovementAbilitySpec { StartingCounter: > 1 } move)
            return;

        spec = move;
        state = ServiceLocator.Resolve<IClientStateMachine>().State;
        bars = new SliderBarView[move.StartingCounter];
    }

    public void Cleanup()
    {
        spec = null;
        bars = [];
    }

    protected override void Update()
    {
        if (spec is null || !state!.Value.IsMatchActive())
            return;

        var (remaining, total) = spec.CheckCooldown();
        flash = total == 0 && !IsAbilityReady ? 1 : MathF.Max(0, flash - World.Clock.Delta * 3);
        IsAbilityReady = total == 0;
        for (var i = 0; i < bars.Length; i++)
            bars[i] = IsAbilityReady ? Charge(i) : new(0, Math.Clamp((1 - remaining / total) * bars.Length - i, 0, 1));
    }

    protected override void Draw(ScreenText screen)
    {
        if (spec is null)
            return;

        var width = (Area.Size.X + Gap) / bars.Length - Gap;
        for (var i = 0; i < bars.Length; i++)
        {
            var low = new Vector2(Area.Low.X + i * (width + Gap), Area.Middle.Y);
            screen.Box(low + new Vector2(width / 2, 0), new(width, Area.Size.Y), 2.5f, Hollow, Palette.Ink, 1.5f);
            Fill(screen, low, width, bars[i].MidLayer, Palette.Soft.WithOpacity(0.55f));
            Fill(screen, low, width, bars[i].TopLayer, Color.Lerp(Palette.Honey, Color.White, flash));
        }
    }

    /// <summary>The bar of the next move shrinks with the time that is left to use it.</summary>
    private SliderBarView Charge(int bar)
    {
        var left = spec!.CurrentCountersLeft.Value;
        var window = spec.TimeBetweenAbilityActivationTimer.Value;
        if (bar >= left)
            return default;

        return new(bar == left - 1 && window > 0 ? Math.Clamp(window / spec.TimeBetweenAbilityActivation, 0, 1) : 1, 1);
    }

    private void Fill(ScreenText screen, Vector2 low, float width, float part, Color color)
    {
        var size = new Vector2((width - 3) * part, Area.Size.Y - 3);
        if (size.X >= 1)
            screen.Box(low + new Vector2(1.5f + size.X / 2, 0), size, 1, color);
    }
}
