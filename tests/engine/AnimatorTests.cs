using Borvane.Engine;
using Borvane.Utility;

namespace Borvane.Tests.Engine;

public sealed class AnimatorTests : IDisposable
{
    private static readonly int Go = Animator.HashOf("Go");
    private static readonly int Blend = Animator.HashOf("Blend");
    private static readonly int Rest = Animator.HashOf("Rest");
    private static readonly int Walk = Animator.HashOf("Walk");

    private static readonly Skeleton Bones = new(new Bone("Body", -1, default), new Bone("Arm", 0, Vector3.UnitY));

    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_trigger_stays_set_until_a_transition_uses_it_and_works_for_all_layers()
    {
        var machine = new AnimatorMachine();
        machine.AddTrigger("Go");
        foreach (var name in (string[])["Legs", "Arms"])
        {
            var layer = machine.AddLayer(name);
            var rest = layer.Add("Rest", new AnimationClip("rest", 1));
            rest.To(layer.Add("Walk"), 0.2f).After(0.5f).When("Go");
        }

        var animator = Place(new AnimatorController("Two layers", machine));
        animator.SetTrigger(Go);
        animator.Advance(0.3f);
        Assert.True(animator.GetBool(Go));
        Assert.False(animator.IsInTransition(0));

        animator.Advance(0.3f);
        Assert.False(animator.GetBool(Go));
        Assert.Equal(Walk, animator.GetNextState(0).Hash);
        Assert.Equal(Walk, animator.GetNextState(1).Hash);

        animator.Advance(0.25f);
        Assert.Equal(Walk, animator.GetState(1).Hash);
        Assert.Equal(0, animator.GetNextState(1).Hash);
    }

    [Fact]
    public void A_timed_transition_from_any_state_includes_states_added_later()
    {
        var machine = new AnimatorMachine();
        var layer = machine.AddLayer("Body");
        layer.ToFromAnywhere(layer.Add("Rest"), 0).After();
        layer.Add("Walk", new AnimationClip("walk", 1));
        var animator = Place(new AnimatorController("Tired", machine));
        animator.Play(Walk);

        animator.Advance(0.9f);
        Assert.Equal(Walk, animator.GetState(0).Hash);

        animator.Advance(0.2f);
        Assert.Equal(Rest, animator.GetState(0).Hash);
    }

    [Fact]
    public void An_animation_still_advances_precisely_after_three_days()
    {
        var animator = Place(new AnimatorController("Walker", Simple()));
        for (var minute = 0; minute < 3 * 24 * 60; minute++)
            animator.Advance(60);

        var before = animator.GetState(0).Time;
        for (var frame = 0; frame < 6; frame++)
            animator.Advance(1 / 60f);

        Assert.Equal(0.1f / animator.GetState(0).Length, animator.GetState(0).Time - before, 0.001f);
    }

    [Fact]
    public void Changing_the_clips_of_a_state_machine_keeps_its_state_and_time()
    {
        var machine = Simple();
        var slow = new AnimatorController("Walker", machine).Override("Slow", clip => new AnimationClip(clip.Name, 4));
        var animator = Place(new AnimatorController("Walker", machine));
        animator.SetFloat(Blend, 0.7f);
        animator.Play(Walk, time: 0.5f);

        animator.Controller = slow;
        Assert.Equal(new AnimatorStateInfo(Walk, 4, 0.5f), animator.GetState(0));
        Assert.Equal(0.7f, animator.GetFloat(Blend));

        animator.Controller = new AnimatorController("Another", Simple());
        Assert.Equal(Rest, animator.GetState(0).Hash);
        Assert.Equal(0, animator.GetFloat(Blend));
    }

    [Fact]
    public void An_animator_can_be_copied_in_the_middle_of_a_transition()
    {
        var old = Place(new AnimatorController("Walker", Simple()));
        old.SetFloat(Blend, 0.4f);
        old.Advance(0.3f);
        old.SetTrigger(Go);
        old.Advance(0.02f);
        old.Advance(0.04f);
        var figure = Place(new AnimatorController("Another", Simple()));

        AnimatorUtility.CopyAnimator(old, figure);

        Assert.Equal((old.Controller, 0.4f), (figure.Controller, figure.GetFloat(Blend)));
        Assert.Equal((old.GetState(0), old.GetNextState(0)), (figure.GetState(0), figure.GetNextState(0)));
        Assert.Equal(old.GetTransition(0).Progress, figure.GetTransition(0).Progress, 4);
        Assert.Equal(old.View!.Palette[0], figure.View!.Palette[0]);
    }

    [Fact]
    public void A_pooled_animator_starts_from_the_beginning()
    {
        var animator = Place(new AnimatorController("Walker", Simple()));
        animator.SetTrigger(Go);
        animator.Play(Walk);

        animator.Object.IsActive = false;
        animator.Object.IsActive = true;

        Assert.Equal(Rest, animator.GetState(0).Hash);
        Assert.False(animator.GetBool(Go));
    }

    [Fact]
    public void Blended_clips_contribute_to_length_and_pose_by_their_weights()
    {
        static AnimationClip Raise(float length, float height) => new("raise", length, (_, pose) => pose[1] = new(Quaternion.Identity, new(0, height, 0)));
        var machine = new AnimatorMachine();
        machine.AddFloat("Blend", 0.25f);
        machine.AddLayer("Body").Add("Rest", Motion.Between("Blend", Raise(1, 0), Raise(2, 4)));
        var animator = Place(new AnimatorController("Blend", machine));
        var hand = animator.View!.PlaceAt("Hand");

        world.Step(0.5);

        Assert.Equal(1.25f, animator.GetState(0).Length, 4);
        Assert.Equal(0.4f, animator.GetState(0).Time, 4);
        Assert.Equal(3, hand.Position.Y, 4);
    }

    [Fact]
    public void A_layer_moves_only_its_own_bones()
    {
        var machine = new AnimatorMachine();
        var lift = new AnimationClip("lift", 1, (_, pose) => pose.Fill(new(Quaternion.Identity, Vector3.UnitX)));
        machine.AddLayer("Body").Add("Rest");
        machine.AddLayer("Arm", Bones.From(1)).Add("Lift", lift);
        var animator = Place(new AnimatorController("Arm", machine));

        animator.Advance(0);

        Assert.Equal(Vector3.Zero, animator.View!.Palette[0].Translation);
        Assert.Equal(Vector3.UnitX, animator.View!.Palette[1].Translation);
    }

    [Fact]
    public void Advancing_an_animator_allocates_nothing()
    {
        var animator = Place(new AnimatorController("Walker", Simple()));
        void Run(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                animator.SetTrigger(Go);
                animator.Advance(0.05f);
            }
        }

        Run(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(1000);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    private static AnimatorMachine Simple()
    {
        var machine = new AnimatorMachine();
        machine.AddFloat("Blend");
        machine.AddTrigger("Go");
        var layer = machine.AddLayer("Body");
        var clip = new AnimationClip("turn", 1, (part, pose) => pose[0] = new(Quaternion.CreateFromYawPitchRoll(part, 0, 0), default), loops: true);
        var rest = layer.Add("Rest", clip);
        var walk = layer.Add("Walk", Motion.Between("Blend", clip, new AnimationClip("other", 1)));
        rest.To(walk).When("Go");
        walk.To(rest).When("Go").After();
        return machine;
    }

    private Animator Place(AnimatorController controller)
    {
        var placed = new SceneObject("Figure");
        placed.Add(new ModelView { Model = new Model("Figure") { Skeleton = Bones, Pivots = [new("Hand", 1, 2 * Vector3.UnitY)] } });
        placed.Add(new Animator { Controller = controller });
        return world.Place(placed).Get<Animator>()!;
    }
}
