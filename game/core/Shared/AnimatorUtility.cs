namespace Borvane.Game.Core;

/// <summary>Checks what an animator plays by the hashes of state names.</summary>
public static class AnimatorUtility
{
    public static bool IsTransitioningTo(Animator animator, int animatorLayers, int animatorStateHash) =>
        animator.IsInTransition(animatorLayers) && animator.GetNextState(animatorLayers).Hash == animatorStateHash;

    public static bool IsPlaying(Animator animator, int animatorLayers, int[] animatorStateHashes) =>
        animatorStateHashes.Contains(animator.GetState(animatorLayers).Hash);
}
