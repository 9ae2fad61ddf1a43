using Borvane.Animation;
using Borvane.Client.Match.Characters;
using Borvane.Engine;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;

namespace Borvane.Tests.Client;

public sealed class FootworkTests : IDisposable
{
    private const float Frame = 1 / 60f;
    private const float Speed = 5.3f;

    private readonly World world = new();
    private readonly SceneObject body = new("Ruby");
    private readonly Animator animator;
    private readonly ModelView view;

    public FootworkTests()
    {
        var footwork = new Footwork();
        view = body.Add(new ModelView { Model = HeroModels.Find("ruby")! });
        animator = body.Add(new Animator { Controller = CharacterAnimations.OneHanded });
        animator.Posing = pose => footwork.Place(pose, body, view.Model.Skeleton!.Size, Frame);
        world.Place(body);
        animator.SetFloat(ANIMATOR_FLOAT_PARAM_VERTICAL_MOVEMENT, 1);
        animator.SetFloat(ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER, Speed);
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void Standing_feet_stay_in_place_while_the_body_turns_starts_and_stops()
    {
        var slides = new List<float>();
        Simulate(seconds: 0.5f, speed: 0, turn: 0, slides);
        for (var round = 0; round < 5; round++)
        {
            Simulate(seconds: 0.3f, speed: 0, turn: 300, slides);
            Simulate(seconds: 0.4f + round * 0.07f, Speed, turn: 0, slides);
            Simulate(seconds: 0.4f, speed: 0, turn: 0, slides);
        }

        slides.Sort();
        var percentile95 = slides[slides.Count * 95 / 100];
        Assert.True(percentile95 < 0.3f, $"For 5% of the time, a standing foot slides faster than {percentile95:0.00} m/s.");

        // The feet are still near the body.
        Assert.All([Body.RightFoot, Body.LeftFoot], foot => Assert.InRange(Vector3.Distance(Ankle(foot), body.Position), 0.1f, 0.35f));
    }

    private void Simulate(float seconds, float speed, float turn, List<float> slides)
    {
        animator.SetBool(ANIMATOR_BOOL_PARAM_IS_MOVING, speed > 0);
        for (var time = 0f; time < seconds; time += Frame)
        {
            var right = Ankle(Body.RightFoot);
            var left = Ankle(Body.LeftFoot);
            body.Rotation = Rotations.FromEuler(new(0, turn * Frame, 0)) * body.Rotation;
            body.Position += body.Forward * speed * Frame;
            animator.Advance(Frame);
            AddSlide(right, Ankle(Body.RightFoot), slides);
            AddSlide(left, Ankle(Body.LeftFoot), slides);
        }
    }

    private static void AddSlide(Vector3 before, Vector3 now, List<float> slides)
    {
        if (before.Y < 0.13f && now.Y < 0.13f)
            slides.Add((now - before).Flat().Length() / Frame);
    }

    private Vector3 Ankle(int foot) =>
        Vector3.Transform(Vector3.Transform(view.Model.Skeleton!.Bones[foot].Pivot, view.Palette[foot]), body.WorldMatrix);
}
