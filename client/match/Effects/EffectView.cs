using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Effects;

/// <summary>An effect that is told how long it lasts and which character it belongs to.</summary>
public interface IAdjustableVfx
{
    void Initialize(float vfxLifetime, PlayerEntity player);
}

/// <summary>Plays a pooled effect as soon as it is taken, follows a character with it, and returns it to the pool.</summary>
public sealed class EffectView : Component, IAdjustableVfx
{
    private readonly CompositeDisposable move = [];
    private PlayerEntity? followed;
    private float left;
    private bool isEnding;

    public required AdjustableVfx Vfx { get; init; }

    /// <summary>Seconds that the effect lasts if Initialize isn't called. An infinite one lasts until it is returned.</summary>
    public float Seconds { get; init; } = 0.1f;

    /// <summary>Degrees a second that the effect rotates.</summary>
    public float Turn { get; init; }

    public void Initialize(float vfxLifetime, PlayerEntity player)
    {
        followed = player;
        Play(vfxLifetime);

        // The effect ends early when the move is cut short.
        player.CharacterAnimator.OnAnimationChangedVfxData.Where(change => change.State == FxState.Recover).Listen(this, move, _ => left = isEnding ? left : 0);
    }

    protected override void Enabled() => Play(Seconds);

    protected override void Disabled()
    {
        followed = null;
        move.Clear();
    }

    protected override void LateUpdate()
    {
        if (followed is { IsValid: true } player)
        {
            Position = player.CharacterAnimator.VisualRoot.Position;
            Rotation = player.CharacterAnimator.VisualRoot.Rotation;
        }

        Object.LocalRotation *= Rotations.FromEuler(new(0, Turn * World.Clock.Delta, 0));
        left -= World.Clock.Delta;
        if (left > 0)
            return;

        if (isEnding)
        {
            Get<PooledSceneObject>()!.OnRelease();
            return;
        }

        Vfx.Stop();
        isEnding = true;
        left = Vfx.ClearEmissionDuration;
    }

    private void Play(float seconds)
    {
        left = seconds;
        isEnding = false;
        Vfx.DurationMultiplier = seconds;
        Vfx.InitializeAndPlay();
    }
}
