using System.Runtime.InteropServices;
using Borvane.Desktop.Graphics;
using Borvane.Engine;

namespace Borvane.Desktop.Drawing;

/// <summary>
/// The lines of sight from the camera to the characters that must stay visible. The shader cuts holes into objects in their way.
/// </summary>
internal sealed class Sights
{
    /// <summary>Enough for a match of twenty players. If there are more, those nearest to the centre of the screen count.</summary>
    public const int Most = 20;

    /// <summary>The radius in metres around a line of sight that is kept free.</summary>
    private const float Gap = 1.4f;

    /// <summary>How many metres an object must be in front of a character to hide it.</summary>
    private const float Before = 0.15f;

    private readonly Vector4[] ways = new Vector4[Most];
    private readonly bool[] isHidden = new bool[Most];
    private readonly List<(float Aside, Vector4 Way)> found = [];
    private Vector3 eye;

    public void Gather(ViewList view, Camera camera)
    {
        eye = camera.Position;
        found.Clear();
        Array.Clear(isHidden);
        foreach (var kept in CollectionsMarshal.AsSpan(view.KeptInSight))
            Add(camera, kept);

        found.Sort(static (one, other) => one.Aside.CompareTo(other.Aside));
    }

    /// <summary>
    /// Whether an object may hide a character. A rough check, so that the shader only tests the few objects and characters for
    /// which it is true.
    /// </summary>
    public bool MayHide(Vector3 center, float radius)
    {
        var hides = false;
        for (var i = 0; i < Math.Min(found.Count, Most); i++)
        {
            var way = found[i].Way;
            var isBefore = center.X * way.X + center.Z * way.Z - radius < way.W;
            if (!isBefore || Vector3.Cross(center - eye, new(way.X, way.Y, way.Z)).Length() >= radius + Gap)
                continue;

            isHidden[i] = hides = true;
        }

        return hides;
    }

    public void Set(ShaderProgram program)
    {
        var count = 0;
        for (var i = 0; i < Most; i++)
        {
            if (isHidden[i])
                ways[count++] = found[i].Way;
        }

        program.Set("sights", ways);
        program.Set("sightCount", count);
        program.Set("foot", KeptInSight.Foot);
    }

    private void Add(Camera camera, KeptInSight kept)
    {
        var place = kept.Position + new Vector3(0, kept.Height, 0);
        var seen = camera.WorldToViewport(place);
        var aside = MathF.Max(MathF.Abs(seen.X - 0.5f), MathF.Abs(seen.Y - 0.5f));
        if (seen.Z < 0 || aside > 0.55f || !camera.Sees(kept.Object.Layer))
            return;

        var way = Vector3.Normalize(place - camera.Position);
        var across = new Vector2(way.X, way.Z);
        found.Add((aside, new(way, Vector2.Dot(new(place.X, place.Z), across) - Before * across.Length())));
    }
}
