using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;

namespace Borvane.Client.Match.Village;

/// <summary>Animates the legs of a wandering figure at its speed.</summary>
public sealed class WandererLegs : Component
{
    private Animator animator = null!;
    private Wanderer wanderer = null!;

    protected override void Created()
    {
        animator = Get<Animator>()!;
        wanderer = Get<Wanderer>()!;
    }

    protected override void Update()
    {
        animator.SetBool(ANIMATOR_BOOL_PARAM_IS_MOVING, wanderer.Speed > 0.2f);
        animator.SetFloat(ANIMATOR_FLOAT_PARAM_VERTICAL_MOVEMENT, 1);
        animator.SetFloat(ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER, wanderer.Speed);
    }
}
