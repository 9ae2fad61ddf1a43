using Borvane.Game.Character;
using static Borvane.Animation.CharacterFullBodyInMatchAction;
using static Borvane.Animation.Generated.CharacterAnimationClipKeys;

namespace Borvane.Animation;

/// <summary>
/// What takes a character's whole body for as long as it is in a state. A new one is a line here: machine, clips and driver read
/// it. The roll stands apart, as its speed follows its length and it carries the weapon along.
/// </summary>
/// <param name="Name">The animator's state.</param>
/// <param name="Flag">The animator's parameter that holds it there.</param>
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
