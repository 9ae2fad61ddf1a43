using static Borvane.Animation.Generated.CharacterAnimationClipKeys;

namespace Borvane.Animation;

/// <summary>All clips of a match character for one way to carry a weapon.</summary>
internal sealed class CharacterClips
{
    private readonly Dictionary<string, AnimationClip> clips = [];

    public CharacterClips(Grip grip)
    {
        AddSteps(grip);
        AddWeapon(grip);
        AddThrow(grip);
        AddMoves(grip);
    }

    public AnimationClip? Find(AnimationClip named) => clips.GetValueOrDefault(named.Name);

    private void AddSteps(Grip grip)
    {
        Add(ANIMATION_CLIP_KEY_IDLE, 2.6f, part => Breathe(grip.Ready, part), loops: true);

        // A stride of 2.45 m takes 2.45 seconds at 1 m/s. The second factor compensates for the clip's time scale in the state
        // machine.
        var arms = Bounce(grip.Ready);
        Add(ANIMATION_CLIP_KEY_RUN, 2.45f * 0.58f, part => Gait.Run(arms(part), part, 0, 2.45f), loops: true);
        Add(ANIMATION_CLIP_KEY_RUN_BACK, 2.0f * 0.55f, part => Gait.Run(arms(part), part, 180, 2.0f), loops: true);
        Add(ANIMATION_CLIP_KEY_STRAFE_LEFT, 2.1f * 0.65f, part => Gait.Run(arms(part), part, -90, 2.1f), loops: true);
        Add(ANIMATION_CLIP_KEY_STRAFE_RIGHT, 2.1f * 0.65f, part => Gait.Run(arms(part), part, 90, 2.1f), loops: true);
    }

    private void AddWeapon(Grip grip)
    {
        var ready = grip.Ready;
        var aim = grip.Aim;
        var kick = grip.Kick;
        Add("attack_start", 0.08f, (0, ready), (1, aim));
        Add("attack_loop", 0.3f, (0, aim), (0.12f, kick), (0.7f, aim), (1, aim));
        Add("attack_end", 0.35f, (0, aim), (0.4f, aim), (1, ready));

        Add("reloading_start", 0.25f, (0, ready), (1, grip.Fetch));
        Add("reloading_loop", 0.7f, true, (0, grip.Fetch), (0.4f, grip.Load), (0.6f, grip.Load), (1, grip.Fetch));
        Add("reloading_end", 0.3f, (0, grip.Load), (0.5f, Jolt(grip.Load)), (1, ready));

        Add("weapon_switch_return", 0.18f, (0, ready), (1, grip.Away));
        Add("weapon_switch_retrieve", 0.25f, (0, grip.Away), (1, ready));
        Add("weapon_discard", 0.2f, (0, ready), (1, Toss(ready)));
        Add("weapon_pick_up", 0.35f, (0, Toss(ready)), (0.35f, Stoop(ready)), (1, ready));
    }

    private void AddThrow(Grip grip)
    {
        Add("wind_up", 0.3f, (0, grip.Ready), (1, Hurl.Cocked));
        Add("gadget_throw", 1, (0, Hurl.Cocked), (0.12f, Hurl.Cocked), (0.3f, Hurl.Released), (0.5f, Hurl.Followed), (1, grip.Ready));
    }

    private void AddMoves(Grip grip)
    {
        Add(ANIMATION_CLIP_KEY_DODGE_ROLL, 0.5f, part => Moves.Roll(grip.Ready, part));
        foreach (var move in FullBodyMove.All)
            Add(move.Clip, move.Seconds, move.Draw, move.Loops);

        Add(ANIMATION_CLIP_KEY_DEATH, 0.9f, part => Endings.Death(grip.Ready, part));
        Add(ANIMATION_CLIP_KEY_VICTORY, 1.6f, Endings.Victory, loops: true);
        Add(ANIMATION_CLIP_KEY_DEFEAT, 2.4f, Endings.Defeat, loops: true);
    }

    private void Add(string key, float length, Func<float, BodyPose> draw, bool loops = false) =>
        clips.Add(key, new(key, length, (part, pose) => BodySolver.Solve(draw(part), pose), loops));

    private void Add(string action, float length, params (float Part, BodyPose Pose)[] keys) => Add(action, length, false, keys);

    /// <summary>Adds an action of the arms twice: for a character that stands and for one that runs.</summary>
    private void Add(string action, float length, bool loops, params (float Part, BodyPose Pose)[] keys)
    {
        Add($"empty_{action}_stationary", length, part => At(part, keys), loops);
        Add($"empty_{action}_run_upper_body", length, part => Leaning(At(part, keys)), loops);
    }

    private static BodyPose At(float part, (float Part, BodyPose Pose)[] keys)
    {
        for (var i = 1; i < keys.Length; i++)
        {
            if (part <= keys[i].Part)
                return BodyPose.Blend(keys[i - 1].Pose, keys[i].Pose, Numbers.Soft((part - keys[i - 1].Part) / (keys[i].Part - keys[i - 1].Part)));
        }

        return keys[^1].Pose;
    }

    private static BodyPose Leaning(BodyPose body) => body with
    {
        SpineTurn = body.SpineTurn + new Vector3(9, 0, 0),
        HeadTurn = body.HeadTurn - new Vector3(9, 0, 0),
        CapeTurn = new(28, 0, 0),
        HairTurn = new(20, 0, 0),
    };

    private static BodyPose Breathe(BodyPose body, float part)
    {
        var breath = Keys.Wave(part);
        var sway = Keys.Wave(part, from: 0.2f);
        return body with
        {
            HipsMove = body.HipsMove + new Vector3(0.008f * sway, 0.006f * breath, 0),
            ChestTurn = body.ChestTurn + new Vector3(-1.6f * breath, 1.2f * sway, 0),
            HeadTurn = body.HeadTurn + new Vector3(1.2f * breath, -2 * sway, 0),
            RightHand = Raise(body.RightHand, 0.010f * breath),
            LeftHand = Raise(body.LeftHand, 0.012f * breath),
            CapeTurn = new(3 + 2 * sway, 0, 1.5f * breath),
            HairTurn = new(2 * breath, 0, 2 * sway),
        };
    }

    /// <summary>Moves the arms up and down with each step.</summary>
    private static Func<float, BodyPose> Bounce(BodyPose body) => part => body with
    {
        RightHand = Raise(body.RightHand, 0.022f * Keys.Wave(part, 2)),
        LeftHand = Raise(body.LeftHand, 0.026f * Keys.Wave(part, 2, 0.06f)),
    };

    private static Limb Raise(Limb limb, float height) => limb with { Place = limb.Place + new Vector3(0, height, 0) };

    private static BodyPose Jolt(BodyPose body) => body with
    {
        RightHand = Raise(body.RightHand, 0.05f),
        LeftHand = Raise(body.LeftHand, 0.07f),
    };

    private static BodyPose Toss(BodyPose body) => body with
    {
        ChestTurn = new(4, 30, 0),
        HeadTurn = new(8, -14, 0),
        RightHand = new(new(0.52f, 0.86f, 0.10f), new(20, 70, 0), new(0.4f, -0.2f, -1)),
    };

    private static BodyPose Stoop(BodyPose body) => body with
    {
        HipsMove = new(0, -0.16f, -0.05f),
        SpineTurn = new(26, 0, 0),
        ChestTurn = new(18, -10, 0),
        HeadTurn = new(-8, 6, 0),
        RightHand = new(new(0.20f, 0.56f, 0.42f), new(24, -10, 0), new(0.8f, 0, -1)),
    };
}
