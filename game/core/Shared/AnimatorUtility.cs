namespace Borvane.Game.Core;

/// <summary>What an animator plays, asked by the hashes of its states' names.</summary>
public static class AnimatorUtility
{
    public static bool IsTransitioningTo(Animator animator, int animatorLayers, int animatorStateHash) =>
        animator.IsInTransition(animatorLayers) && animator.GetNextState(animatorLayers).Hash == animatorStateHash;

    public static bool IsPlaying(Animator animator, int animatorLayers, int[] animatorStateHashes) =>
        animatorStateHashes.Contains(animator.GetState(animatorLayers).Hash);
}
