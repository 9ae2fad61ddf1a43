using static Borvane.Animation.Generated.CharacterAnimatorStatesHash;

namespace Borvane.Animation;

/// <summary>Maps the states of a character's animator to the actions that they show. Each layer has its own table.</summary>
public static class CharacterAnimationInfo
{
    public static readonly IReadOnlyDictionary<int, CharacterUpperBodyActionAnimationSubState> ANIMATOR_UPPER_BODY_STATE_ACTION_MAP =
        new Dictionary<int, CharacterUpperBodyActionAnimationSubState>
        {
            [ANIMATOR_UPPER_BODY_STATE_EMPTY] = new(CharacterUpperBodyAction.None, AnimationSubState.None),
            [ANIMATOR_UPPER_BODY_STATE_ATTACK_START] = new(CharacterUpperBodyAction.Attack, AnimationSubState.Start),
            [ANIMATOR_UPPER_BODY_STATE_ATTACK_LOOP] = new(CharacterUpperBodyAction.Attack, AnimationSubState.Loop),
            [ANIMATOR_UPPER_BODY_STATE_ATTACK_END] = new(CharacterUpperBodyAction.Attack, AnimationSubState.End),
            [ANIMATOR_UPPER_BODY_STATE_DISCARD_WEAPON] = new(CharacterUpperBodyAction.WeaponPickUp, AnimationSubState.Start),
            [ANIMATOR_UPPER_BODY_STATE_PICK_UP_WEAPON] = new(CharacterUpperBodyAction.WeaponPickUp, AnimationSubState.End),
            [ANIMATOR_UPPER_BODY_STATE_RETURN_WEAPON] = new(CharacterUpperBodyAction.WeaponSwitch, AnimationSubState.Start),
            [ANIMATOR_UPPER_BODY_STATE_RETRIEVE_WEAPON] = new(CharacterUpperBodyAction.WeaponSwitch, AnimationSubState.End),
            [ANIMATOR_UPPER_BODY_STATE_RELOAD_START] = new(CharacterUpperBodyAction.Reload, AnimationSubState.Start),
            [ANIMATOR_UPPER_BODY_STATE_RELOAD_LOOP] = new(CharacterUpperBodyAction.Reload, AnimationSubState.Loop),
            [ANIMATOR_UPPER_BODY_STATE_RELOAD_END] = new(CharacterUpperBodyAction.Reload, AnimationSubState.End),
            [ANIMATOR_UPPER_BODY_STATE_WINDUP] = new(CharacterUpperBodyAction.GadgetWindUp, AnimationSubState.Start),
            [ANIMATOR_UPPER_BODY_STATE_THROW] = new(CharacterUpperBodyAction.GadgetThrow, AnimationSubState.Start),
        };

    public static readonly IReadOnlyDictionary<int, CharacterFullBodyInMatchActionAnimationSubState> ANIMATOR_FULL_BODY_IN_MATCH_STATE_ACTION_MAP =
        new Dictionary<int, CharacterFullBodyInMatchActionAnimationSubState>(
            FullBodyMove.All.Select(move => KeyValuePair.Create(
                Animator.HashOf(move.Name),
                new CharacterFullBodyInMatchActionAnimationSubState(move.Action, AnimationSubState.None))))
        {
            [ANIMATOR_FULL_BODY_IN_MATCH_STATE_EMPTY] = new(CharacterFullBodyInMatchAction.None, AnimationSubState.None),
            [ANIMATOR_FULL_BODY_IN_MATCH_STATE_DODGE_ROLL] = new(CharacterFullBodyInMatchAction.DodgeRoll, AnimationSubState.None),
        };

    public static readonly IReadOnlyDictionary<int, CharacterFullBodyEndMatchActionAnimationSubState> ANIMATOR_FULL_BODY_END_MATCH_STATE_ACTION_MAP =
        new Dictionary<int, CharacterFullBodyEndMatchActionAnimationSubState>
        {
            [ANIMATOR_FULL_BODY_END_MATCH_STATE_EMPTY] = new(CharacterFullBodyEndMatchAction.None, AnimationSubState.None),
            [ANIMATOR_FULL_BODY_END_MATCH_STATE_DEATH] = new(CharacterFullBodyEndMatchAction.Death, AnimationSubState.None),
            [ANIMATOR_FULL_BODY_END_MATCH_STATE_VICTORY] = new(CharacterFullBodyEndMatchAction.Victory, AnimationSubState.None),
        };
}
