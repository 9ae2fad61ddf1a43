using Borvane.Animation;

namespace Borvane.Client.Match.Characters;

/// <summary>
/// Keeps standing feet in place while the body turns, starts or stops above them. A foot that is left behind takes a step after
/// the body.
/// </summary>
public sealed class Footwork
{
    private readonly Foot right = new(Body.RightLeg);
    private readonly Foot left = new(Body.LeftLeg);

    /// <summary>Adjusts the legs of a finished pose, so that the feet of a standing body stay in place.</summary>
    /// <param name="size">The size of the body, relative to the shared skeleton.</param>
    public void Place(Span<BonePose> pose, SceneObject body, float size, float delta)
    {
        right.Place(pose, body, size, delta, mayStep: !left.IsStepping);
        left.Place(pose, body, size, delta, mayStep: !right.IsStepping);
    }

    private sealed class Foot(int leg)
    {
        /// <summary>Metres. A foot stands while its ankle is lower than this.</summary>
        private const float Standing = 0.135f;

        /// <summary>
        /// Metres between a foot and its place in the pose. Farther than Near it steps, unless the other foot does; farther than
        /// Far it no longer waits for that.
        /// </summary>
        private const float Near = 0.08f;
        private const float Far = 0.3f;

        /// <summary>Beyond this the body was teleported, so the foot goes with it at once.</summary>
        private const float Farthest = 1.2f;

        private const float StepSeconds = 0.16f;
        private const float SwingSeconds = 0.06f;

        private Vector3 stand;
        private Vector3 behind;
        private Vector3 left;
        private float step;
        private bool stands;

        public bool IsStepping => step > 0;

        public void Place(Span<BonePose> pose, SceneObject body, float size, float delta, bool mayStep)
        {
            var reach = new Reach(pose, leg);
            var wanted = body.Position + Vector3.Transform(reach.Ankle * size, body.Rotation);
            var lift = 0f;
            if (IsStepping)
            {
                step = MathF.Max(0, step - delta / StepSeconds);
                behind = left * Numbers.Soft(step);
                lift = (0.06f + 0.2f * left.Length()) * MathF.Sin(step * MathF.PI);
                stands = false;
            }
            else if (reach.Ankle.Y > Standing)
            {
                behind *= MathF.Exp(-delta / SwingSeconds);
                stands = false;
            }
            else
            {
                if (!stands)
                    stand = wanted + behind;

                stands = true;
                behind = (stand - wanted).Flat();
                var distance = behind.Length();
                if (distance > Farthest)
                {
                    behind = Vector3.Zero;
                    stand = wanted;
                }
                else if (distance > Far || (distance > Near && mayStep))
                {
                    left = behind;
                    step = 1;
                }
            }

            if (behind.LengthSquared() > 1e-6f || lift > 0)
                reach.Put(reach.Ankle + Vector3.Transform(behind, Quaternion.Conjugate(body.Rotation)) / size + new Vector3(0, lift, 0));
        }
    }
}
