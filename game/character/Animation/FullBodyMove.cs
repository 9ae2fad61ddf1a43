using Borvane.Game.Character;
using static Borvane.Animation.CharacterFullBodyInMatchAction;
using static Borvane.Animation.Generated.CharacterAnimationClipKeys;

namespace Borvane.Animation;

/// <summary>
/// An animation of the whole body that plays while a character is in a state. To add one, add a line here: state machine, clips
/// and driver use this list. The dodge roll is separate, as its speed depends on its duration and the weapon is hidden only
/// for a part of the roll.
/// </summary>
/// <param name="Name">The animator's state.</param>
/// <param name="Flag">The animator's parameter that keeps it in the state.</param>
internal sealed record FullBodyMove(
    CharacterFullBodyInMatchAction Action,
    CharacterStates While,
    string Name,
    string Flag,
    string Clip,
    float Seconds,
    Func<float, BodyPose> Draw,
    bool Loops = false)
{
    public static readonly FullBodyMove[] All =
    [
        new(Charge, CharacterStates.Charging, "Charge", "Is Charging", ANIMATION_CLIP_KEY_CHARGE, 0.36f, Moves.Charge, Loops: true),
        new(Dash, CharacterStates.Dashing, "Dash", "Is Dashing", ANIMATION_CLIP_KEY_DASH, 0.25f, Moves.Dash),
        new(FlyingKick, CharacterStates.FlyingKicking, "Flying Kick", "Is Flying Kicking", ANIMATION_CLIP_KEY_FLYING_KICK, 0.5f, Moves.Kick),
        new(KnockBack, CharacterStates.KnockedBack, "Knock Back", "Is Knock Back", ANIMATION_CLIP_KEY_KNOCK_BACK, 0.5f, Moves.KnockBack),
        new(Stun, CharacterStates.Stunned, "Stun", "Is Stun", ANIMATION_CLIP_KEY_STUN, 1.4f, Moves.Stun, Loops: true),
    ];

    public string Trigger => $"Trigger {Name}";
}
