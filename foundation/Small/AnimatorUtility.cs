using System.Diagnostics.CodeAnalysis;
using Borvane.Engine;

namespace Borvane.Utility;

/// <summary>Copies the state of animators.</summary>
public static class AnimatorUtility
{
    /// <summary>Copies the controller, parameters, states and running transition of one animator to another.</summary>
    public static void CopyAnimator(Animator? sourceAnimator, Animator? targetAnimator)
    {
        if (!IsActive(sourceAnimator) || !IsActive(targetAnimator) || sourceAnimator.Controller is not { } controller)
            return;

        targetAnimator.Controller = controller;
        for (var place = 0; place < controller.Machine.Parameters.Count; place++)
            targetAnimator.SetAt(place, sourceAnimator.GetAt(place));

        for (var layer = 0; layer < sourceAnimator.LayerCount; layer++)
        {
            var state = sourceAnimator.GetState(layer);
            targetAnimator.Play(state.Hash, layer, state.Time);
            if (!sourceAnimator.IsInTransition(layer))
                continue;

            var next = sourceAnimator.GetNextState(layer);
            var (duration, progress) = sourceAnimator.GetTransition(layer);
            targetAnimator.CrossFade(next.Hash, duration / next.Length, layer, next.Time, progress);
        }

        targetAnimator.Advance(0);
    }

    private static bool IsActive([NotNullWhen(true)] Animator? animator) => animator is { IsDestroyed: false, Object.IsActiveInHierarchy: true };
}
