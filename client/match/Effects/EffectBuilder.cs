using Borvane.Game.Combat;

namespace Borvane.Client.Match.Effects;

/// <summary>Puts an effect together from sparks and ribbons of light.</summary>
internal sealed class EffectBuilder(SceneObject effect)
{
    private readonly List<SparkSource> sources = [];
    private readonly List<TrailView> trails = [];

    /// <summary>Sparks that fly up from a place: once, or so many times a second.</summary>
    public void Sparks(SparkBurst burst, Vector3 place, float rate = 0)
    {
        var source = At(place).Add(new SparkSource { Burst = burst, Rate = rate });
        source.Object.LocalRotation = Rotations.FromEuler(new(-90, 0, 0));
        sources.Add(source);
    }

    public void Trail(Vector3 place, float width, Color color, float seconds) =>
        trails.Add(At(place).Add(new TrailView { Width = width, Color = color, Seconds = seconds }));

    public AdjustableVfx Finish() => new() { DurationSystems = [.. sources], EmissionSystems = [.. sources], EmissionRenderers = [.. trails] };

    private SceneObject At(Vector3 place)
    {
        var child = effect.AddChild("part");
        child.LocalPosition = place;
        return child;
    }
}
