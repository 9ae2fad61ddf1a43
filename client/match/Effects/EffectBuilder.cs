using Borvane.Game.Combat;

namespace Borvane.Client.Match.Effects;

/// <summary>Builds an effect from sparks and trails.</summary>
internal sealed class EffectBuilder(SceneObject effect)
{
    private readonly List<SparkSource> sources = [];
    private readonly List<TrailView> trails = [];

    /// <summary>Adds sparks that fly up from a place: once, or at a rate per second.</summary>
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
