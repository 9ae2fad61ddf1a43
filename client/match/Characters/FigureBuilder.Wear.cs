using Borvane.Animation;

namespace Borvane.Client.Match.Characters;

/// <summary>Hair, beards, clothes and other things that a body wears.</summary>
public sealed partial class FigureBuilder
{
    /// <summary>Hair over the top and the back of the head.</summary>
    /// <param name="fringe">How far it comes down over the forehead, in metres.</param>
    /// <param name="neck">How far it goes down behind.</param>
    public void Hair(Color color, float fringe = 0.05f, float neck = 0)
    {
        var size = Build.Head;
        Turned(Body.Head, new(0, 0, -0.034f), color, [
            new(0, 1.47f - neck), new(0.185f * size, 1.47f - neck), new(0.228f * size, 1.53f - neck * 0.5f), new(0.232f * size, 1.60f),
            new(0.205f * size, 1.69f), new(0.135f * size, 1.765f), new(0.06f, 1.79f), new(0, 1.795f)], 0.98f);
        if (fringe > 0)
            Lump(Body.Head, new(0, 1.735f - fringe * 0.8f, 0.085f * size), new(0.205f * size, 0.045f + fringe * 0.6f, 0.128f * size), color, 0.03f);
    }

    /// <summary>Cloth wound around the top of the head: a kerchief, a cap.</summary>
    public void Cap(Color color, float foot = 1.64f) =>
        Turned(Body.Head, new(0, foot, -0.012f), color, [
            new(0.20f, -0.01f), new(0.238f, 0), new(0.236f, 0.05f), new(0.19f, 0.115f), new(0.11f, 0.155f), new(0, 0.168f)], 0.97f, new(-7, 0, 0));

    /// <summary>A band around the forehead.</summary>
    public void Headband(Color color, float height = 0.05f) =>
        Ring(Body.Head, new(0, 1.635f, -0.010f), 0.243f * Build.Head, height, color, 0.97f, new(-6, 0, 0));

    /// <summary>The shirt that an open jacket shows.</summary>
    public void Front(Color color, float width = 0.17f) =>
        Block(Body.Chest, new(0, 1.125f, 0.085f * (0.6f + 0.4f * Build.Belly)), new(width, 0.33f, 0.155f), color, 0.3f, 2);

    /// <summary>A ponytail or braid that swings. It gets thinner towards its tip.</summary>
    public void Tail(Vector3 root, Vector3 tip, float thickness, Color color, Color tie)
    {
        Rod(Body.Hair, root, Vector3.Lerp(root, tip, 0.55f), thickness * 0.8f, color, thickness);
        Rod(Body.Hair, Vector3.Lerp(root, tip, 0.55f), tip, thickness, color, thickness * 0.35f);
        Lump(Body.Hair, root, new(thickness * 1.05f), tie, 0);
    }

    public void Beard(Color color, float length = 0.12f, float width = 0.36f)
    {
        Block(Body.Head, new(0, 1.40f - length * 0.2f, 0.07f), new(width, 0.16f + length * 0.4f, 0.30f), color, 0.45f, 2);
        Lump(Body.Head, new(0, 1.38f - length * 0.6f, 0.17f), new(width * 0.30f, length * 0.8f, 0.07f), color, 0.05f);
    }

    public void Moustache(Color color, float width = 0.13f, float droop = 18)
    {
        for (var side = 1; side >= -1; side -= 2)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(droop));
            var middle = new Vector3(0.012f * side, 1.440f, 0.222f * Build.Head);
            Rod(Body.Head, middle, middle + new Vector3(cos * width * side, -sin * width, -0.035f), 0.030f, color, 0.012f);
        }
    }

    public void Mouth(float width = 0.07f, float smile = 0, Color? lips = null)
    {
        var middle = new Vector3(smile * 0.02f, 1.415f, 0.185f * Build.Head);
        Plate(Body.Head, middle, new(width, 0.016f, 0.03f), lips ?? Color.Hex(0x7A3B33), new(0, 0, smile * 10), 0.007f);
    }

    /// <summary>A hat with a crown and a brim. It is tilted back, so that the face can be seen from above.</summary>
    public void Hat(Color color, Color band, float crown, float height, float brim, float curl = 0.02f, float tilt = -9)
    {
        var foot = new Vector3(0, 1.645f, -0.02f);
        Turned(Body.Head, foot, color, [
            new(0, -0.01f), new(brim - 0.03f, curl - 0.012f), new(brim, curl), new(brim - 0.02f, curl + 0.02f), new(crown + 0.015f, 0.03f),
            new(crown, 0.05f), new(crown * 0.94f, height * 0.8f), new(crown * 0.74f, height), new(0, height * 0.93f)], 1, new(tilt, 0, 0));
        Turned(Body.Head, foot, band, [
            new(crown * 0.9f, 0.025f), new(crown + 0.022f, 0.03f), new(crown + 0.018f, 0.085f), new(crown * 0.9f, 0.09f)], 1, new(tilt, 0, 0));
    }

    /// <summary>Two lenses and their frame.</summary>
    public void Glasses(Color frame, Color lens, float radius = 0.075f, float glow = 0)
    {
        for (var side = 1; side >= -1; side -= 2)
        {
            var place = new Vector3(0.092f * side, 1.545f, 0.225f * Build.Head);
            Turned(Body.Head, place, frame, [new(0, 0), new(radius, 0), new(radius, 0.02f), new(radius * 0.8f, 0.024f)], 1, new(90, 0, 0));
            IsMetal = true;
            Glow = glow;
            Turned(Body.Head, place + new Vector3(0, 0, 0.012f), lens, [new(radius * 0.82f, 0), new(radius * 0.7f, 0.014f), new(0, 0.018f)], 1, new(90, 0, 0));
            IsMetal = false;
            Glow = 0;
        }

        Plate(Body.Head, new(0, 1.552f, 0.232f * Build.Head), new(0.06f, 0.018f, 0.02f), frame);
    }

    public void Belt(Color color, Color buckle, float height = 0.885f)
    {
        var width = 0.222f * Build.Width * (0.6f + 0.4f * Build.Belly);
        var depth = 0.165f * (0.4f + 0.6f * Build.Belly);
        Ring(Body.Hips, new(0, height - 0.035f, 0), width, 0.07f, color, depth / width);
        IsMetal = true;
        Plate(Body.Hips, new(0, height, depth), new(0.09f, 0.075f, 0.03f), buckle);
        IsMetal = false;
    }

    /// <summary>Cloth around the legs that moves with them: a dress, a robe, the skirts of a coat.</summary>
    public void Skirt(Color color, float bottom, float flare, Color? hem = null, float top = 0.92f)
    {
        var waist = 0.222f * Build.Width * (0.6f + 0.4f * Build.Belly);
        Begin(color);
        mesh.Bones = SkirtBones;
        mesh.Transform = Matrix4x4.CreateScale(1, 1, 0.80f);
        var sides = isCloseUp ? 20 : 11;
        mesh.Turned(Vector3.Zero, [
            new(flare * 0.7f, bottom + 0.06f), new(flare, bottom), new(flare * 1.01f, bottom + 0.04f),
            new((waist + flare) * 0.52f, (top + bottom) / 2), new(waist, top), new(waist * 0.8f, top + 0.02f)], sides);
        if (hem is { } edge)
        {
            Begin(edge);
            mesh.Turned(Vector3.Zero, [
                new(flare, bottom - 0.004f), new(flare * 1.035f, bottom), new(flare * 1.03f, bottom + 0.055f), new(flare, bottom + 0.06f)], sides);
        }

        mesh.Transform = Matrix4x4.Identity;
    }

    /// <summary>A cape that hangs from the shoulders and flies behind a runner.</summary>
    public void Cape(Color color, float width = 0.46f, float bottom = 0.40f, Color? lining = null)
    {
        var top = 1.26f;
        var middle = (1.26f + bottom) / 2;
        foreach (var (shade, back) in (ReadOnlySpan<(Color, float)>)[(color, 0), (lining ?? color.Shade(0.75f), 0.022f)])
        {
            Plate(Body.Cape, new(0, (top + middle) / 2, -0.205f + back), new(width, top - middle + 0.02f, 0.026f), shade, new(4, 0, 0));
            Plate(Body.Cape, new(0, (middle + bottom) / 2, -0.245f + back), new(width * 1.18f, middle - bottom + 0.02f, 0.026f), shade, new(7, 0, 0));
        }

        Block(Body.Chest, new(0, 1.27f, -0.04f), new(0.44f * Build.Width, 0.09f, 0.30f), color, 0.45f, 2);
    }

    /// <summary>A scarf, a collar, a ruff: a ring around the neck.</summary>
    public void Collar(Color color, float radius = 0.15f, float height = 0.09f) =>
        Turned(Body.Chest, new(0, 1.255f, 0), color, [
            new(radius * 0.6f, 0), new(radius, 0.01f), new(radius * 1.06f, height * 0.5f), new(radius * 0.92f, height), new(radius * 0.6f, height)], 0.95f);

    /// <summary>A strap over the right shoulder.</summary>
    public void Strap(Color color, float width = 0.07f)
    {
        var depth = 0.163f * (0.5f + 0.5f * Build.Belly);
        Plate(Body.Chest, new(0, 1.10f, depth), new(width, 0.46f, 0.025f), color, new(4, 0, -38));
        Plate(Body.Chest, new(0, 1.10f, -depth), new(width, 0.46f, 0.025f), color, new(-4, 0, -38));
    }

    private static BoneWeights SkirtBones(Vector3 place)
    {
        var along = Math.Clamp((0.88f - place.Y) / 0.40f, 0, 1) * 0.8f;
        var right = Math.Clamp(0.5f + place.X / 0.26f, 0, 1);
        var first = (byte)(255 * along * right);
        var second = (byte)(255 * along * (1 - right));
        return new(Body.Hips, Body.RightLeg, Body.LeftLeg, 0, (byte)(255 - first - second), first, second, 0);
    }
}
