using Borvane.Game.Character;
using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>Plays a step whenever a foot should come down, sooner the faster the character runs.</summary>
internal sealed class Footsteps(PlayerEntity player)
{
    // Metres per step.
    private const float ForwardSpeedMultiplier = 0.862069f;
    private const float BackwardSpeedMultiplier = 0.9090909f;
    private const float StrafeRightSpeedMultiplier = 0.7692308f;
    private const float StrafeLeftSpeedMultiplier = 0.7692308f;

    private AudioPlayerScriptableObject? table;

    /// <summary>A copy of that sound, so that a character that stops doesn't silence others.</summary>
    private AudioPlayerScriptableObject? onMoveSfx;

    private double lastMoveElapsed;

    private float Interval
    {
        get
        {
            var animator = player.CharacterAnimator;
            var aside = animator.HorizontalMovement;
            var ahead = animator.VerticalMovement;
            if (MathF.Abs(aside) > MathF.Abs(ahead))
                return (aside > 0 ? StrafeRightSpeedMultiplier : StrafeLeftSpeedMultiplier) / animator.MoveSpeed;

            return ahead switch
            {
                > 0 => ForwardSpeedMultiplier / animator.MoveSpeed,
                < 0 => BackwardSpeedMultiplier / animator.MoveSpeed,
                _ => 1,
            };
        }
    }

    /// <summary>Has to be called once a frame.</summary>
    public void Follow(SerializableDictionary<CharacterVisibilityState, AudioPlayerScriptableObject> sounds, double delta)
    {
        sounds.TryGetValue(player.CharacterVisibility.CharacterVisibilityState, out var sound);
        if (sound != table)
        {
            Rest();
            table = sound;
            onMoveSfx = sound?.Copy();
        }

        if (!player.CharacterAnimator.IsPlayingMovingAnimation.Value || onMoveSfx is null)
            return;

        if (lastMoveElapsed <= 0)
        {
            onMoveSfx.Play(player.Position);
        }
        else if (lastMoveElapsed > Interval)
        {
            onMoveSfx.Play(player.Position);
            lastMoveElapsed = 0;
        }

        lastMoveElapsed += delta;
    }

    public void Rest()
    {
        lastMoveElapsed = 0;
        onMoveSfx?.Stop();
    }
}
