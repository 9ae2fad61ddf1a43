using Borvane.Animation;
using Borvane.Client.Match.Characters;
using Borvane.Engine;
using Borvane.Game.Core;
using static Borvane.Animation.Generated.CharacterAnimatorLayers;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;
using static Borvane.Animation.Generated.CharacterAnimatorStatesHash;

namespace Borvane.Tests.Game;

public sealed class CharacterMachineTests : IDisposable
{
    private const float Frame = 1 / 60f;

    private readonly World world = new();
    private readonly Animator animator;

    public CharacterMachineTests()
    {
        var figure = new SceneObject("Figure");
        figure.Add(new ModelView { Model = new Model("Figure") { Skeleton = Body.Skeleton, Pivots = Body.Pivots } });
        animator = figure.Add(new Animator { Controller = CharacterAnimations.TwoHanded });
        world.Place(figure);
    }

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Effects are triggered by each loop of the animation, so each shot must start exactly one, at any rate of fire.
    /// </summary>
    [Theory]
    [InlineData(10, 3)]
    [InlineData(5, 6)]
    [InlineData(2, 15)]
    public void Each_shot_of_continuous_fire_plays_the_animation_once(float shotsPerSecond, int ticksBetween)
    {
        animator.SetFloat(ANIMATOR_FLOAT_PARAM_ATTACK_LOOP_SPEED_MULTIPLIER, 0.3f * shotsPerSecond);
        animator.SetBool(ANIMATOR_BOOL_PARAM_IS_ATTACKING, true);
        var rounds = 0;
        var last = 1f;
        var shots = 0;
        for (var frame = 0; frame < 600; frame++)
        {
            if (frame % (ticksBetween * 2) == 0)
            {
                shots++;
                animator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_ATTACK);
            }

            animator.Advance(Frame);
            if (animator.IsInTransition(UPPER_BODY))
            {
                last = 1;
                continue;
            }

            var state = animator.GetState(UPPER_BODY);
            if (state.Hash != ANIMATOR_UPPER_BODY_STATE_ATTACK_LOOP)
                continue;

            var round = state.Time - MathF.Floor(state.Time);
            rounds += round < last ? 1 : 0;
            last = round;
        }

        Assert.InRange(rounds, shots - 1, shots);
    }

    /// <summary>The visible weapon changes when a state is entered, so no state may be skipped at low frame rates.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(3)]
    public void One_trigger_pull_raises_fires_and_lowers_the_weapon(float framesPerSecond)
    {
        animator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_ATTACK);

        Assert.Equal(
            [
                ANIMATOR_UPPER_BODY_STATE_ATTACK_START, ANIMATOR_UPPER_BODY_STATE_ATTACK_LOOP,
                ANIMATOR_UPPER_BODY_STATE_ATTACK_END, ANIMATOR_UPPER_BODY_STATE_EMPTY,
            ],
            Watch(UPPER_BODY, 1.5f + 10 / framesPerSecond, 1 / framesPerSecond));
    }

    [Fact]
    public void Changing_the_weapon_ends_an_attack()
    {
        animator.SetBool(ANIMATOR_BOOL_PARAM_IS_ATTACKING, true);
        animator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_ATTACK);
        Watch(UPPER_BODY, 0.3f);
        animator.SetBool(ANIMATOR_BOOL_PARAM_IS_ATTACKING, false);
        animator.SetTrigger(ANIMATOR_TRIGGER_PARAM_CANCEL_ATTACK);
        animator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_WEAPON_SWITCH);

        Assert.Equal(
            [ANIMATOR_UPPER_BODY_STATE_RETURN_WEAPON, ANIMATOR_UPPER_BODY_STATE_RETRIEVE_WEAPON, ANIMATOR_UPPER_BODY_STATE_EMPTY],
            Watch(UPPER_BODY, 1.2f));
    }

    [Fact]
    public void An_animation_lasts_as_long_as_its_flag_and_dead_characters_stay_down()
    {
        animator.SetBool(ANIMATOR_BOOL_PARAM_IS_DASHING, true);
        animator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_DASH);
        Watch(FULL_BODY_IN_MATCH, 2);
        Assert.Equal(ANIMATOR_FULL_BODY_IN_MATCH_STATE_DASH, animator.GetState(FULL_BODY_IN_MATCH).Hash);

        animator.SetBool(ANIMATOR_BOOL_PARAM_IS_DASHING, false);
        animator.SetBool(ANIMATOR_BOOL_PARAM_IS_DEAD, true);
        Watch(FULL_BODY_IN_MATCH, 5);
        Assert.Equal(ANIMATOR_FULL_BODY_IN_MATCH_STATE_EMPTY, animator.GetState(FULL_BODY_IN_MATCH).Hash);
        Assert.Equal(ANIMATOR_FULL_BODY_END_MATCH_STATE_DEATH, animator.GetState(FULL_BODY_END_MATCH).Hash);
    }

    /// <summary>A foot on the ground must stay where it is while the body runs on.</summary>
    [Theory]
    [InlineData(0, 1, 5.2f)]
    [InlineData(0, -1, 4.6f)]
    [InlineData(1, 0, 5)]
    [InlineData(-1, 0, 6)]
    public void Feet_do_not_slide(float across, float along, float speed)
    {
        animator.SetFloat(ANIMATOR_FLOAT_PARAM_HORIZONTAL_MOVEMENT, across);
        animator.SetFloat(ANIMATOR_FLOAT_PARAM_VERTICAL_MOVEMENT, along);
        animator.SetFloat(ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER, speed);
        animator.SetBool(ANIMATOR_BOOL_PARAM_IS_MOVING, true);
        Watch(BASE_LAYER, 0.5f);

        var slid = 0f;
        var steps = 0;
        var way = new Vector3(across, 0, along);
        var sole = Body.Skeleton.Bones[Body.RightFoot].Pivot;
        Vector3 Foot() => Vector3.Transform(sole, animator.View!.Palette[Body.RightFoot]);
        var before = Foot();
        for (var frame = 0; frame < 400; frame++)
        {
            animator.Advance(1 / 200f);
            var now = Foot();
            if (now.Y < 0.125f && before.Y < 0.125f)
            {
                slid += Vector3.Dot(now - before, way) + speed / 200f;
                steps++;
            }

            before = now;
        }

        Assert.True(steps > 20, "The foot is hardly ever on the ground.");
        Assert.True(MathF.Abs(slid / steps) * 200 < 0.25f, $"A foot on the ground slides at {slid / steps * 200:0.00} m/s.");
    }

    [Fact]
    public void Every_hero_of_the_catalogue_has_its_own_model()
    {
        using var program = new World(new WorldOptions { Content = GameContent.All });
        var heroes = program.Run(() => program.Assets.All<CharacterItemData>().Select(hero => hero.CharacterId.Id).ToArray());
        Assert.NotEmpty(heroes);
        Assert.All(heroes, id => Assert.True(HeroModels.Find(id) is { } figure && figure.Meshes.Sum(mesh => mesh.TriangleCount) < 3500, id));
    }

    private List<int> Watch(int layer, float seconds, float frame = Frame)
    {
        var seen = new List<int>();
        for (var time = 0f; time < seconds; time += frame)
        {
            animator.Advance(frame);
            if (!animator.IsInTransition(layer) && (seen.Count == 0 || seen[^1] != animator.GetState(layer).Hash))
                seen.Add(animator.GetState(layer).Hash);
        }

        return seen;
    }
}
