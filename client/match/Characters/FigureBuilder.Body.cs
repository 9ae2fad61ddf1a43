using Borvane.Animation;

namespace Borvane.Client.Match.Characters;

/// <summary>The body itself: trunk, limbs and a face.</summary>
public sealed partial class FigureBuilder
{
    /// <summary>Everything below the neck, in plain clothes.</summary>
    public void Dress(Color top, Color sleeves, Color gloves, Color trousers, Color shoes)
    {
        Trunk(top, trousers);
        Arms(sleeves, sleeves, gloves);
        Legs(trousers, trousers, shoes);
    }

    public void Trunk(Color top, Color below)
    {
        var width = Build.Width;
        var belly = Build.Belly;
        var detail = isCloseUp ? 2 : 1;
        Begin(top);
        mesh.Bones = TrunkBones;
        mesh.Cushion(new(0, 1.13f, 0), new(0.47f * width, 0.34f, 0.31f * (0.6f + 0.4f * belly)), 0.12f, detail);
        mesh.Cushion(new(0, 0.96f, 0.02f * (belly - 1)), new(0.41f * width * (0.5f + 0.5f * belly), 0.26f, 0.29f * belly), 0.11f, detail);
        Begin(below);
        mesh.Cushion(new(0, 0.82f, 0), new(0.40f * width, 0.20f, 0.29f * (0.5f + 0.5f * belly)), 0.09f, detail);

        // From shoulder to shoulder, however narrow the chest is.
        Rod(Body.Chest, new(-0.24f, 1.195f, 0), new(0.24f, 1.195f, 0), 0.085f * Build.Limbs, top);
        Block(Body.Chest, new(0, 1.29f, 0), new(0.17f, 0.12f, 0.17f), Skin);
    }

    /// <summary>Upper arms, forearms and hands, each of its own colour. The skin's colour makes them bare.</summary>
    public void Arms(Color upper, Color lower, Color hands)
    {
        var thickness = 0.074f * Build.Limbs;
        for (var side = 1; side >= -1; side -= 2)
        {
            var arm = side > 0 ? Body.RightArm : Body.LeftArm;
            Limb(arm, upper, thickness * 1.22f, thickness);
            Limb(arm + 1, lower, thickness, thickness * 0.9f);
            Block(arm + 2, new(0.342f * side, 0.615f, 0), new Vector3(0.135f, 0.15f, 0.145f) * (0.5f + 0.5f * Build.Limbs), hands, 0.45f);
        }
    }

    public void Legs(Color upper, Color lower, Color shoes)
    {
        var thickness = 0.092f * Build.Limbs;
        for (var side = 1; side >= -1; side -= 2)
        {
            var leg = side > 0 ? Body.RightLeg : Body.LeftLeg;
            Limb(leg, upper, thickness * 1.1f, thickness * 0.92f);
            Limb(leg + 1, lower, thickness * 0.92f, thickness * 0.78f);
            Block(leg + 2, new(0.14f * side, 0.075f, 0.045f), new(0.165f * (0.5f + 0.5f * Build.Limbs), 0.15f, 0.30f), shoes, 0.48f);
            Block(leg + 2, new(0.14f * side, 0.022f, 0.045f), new(0.175f * (0.5f + 0.5f * Build.Limbs), 0.045f, 0.31f), shoes.Shade(0.6f));
        }
    }

    /// <summary>A head with eyes that can be seen from above.</summary>
    /// <param name="brows">The colour of the eyebrows; null for a head without any.</param>
    /// <param name="frown">Degrees that the eyebrows slope towards the nose.</param>
    public void Head(Color? brows, float frown = 8, Color? eyes = null)
    {
        var size = Build.Head;
        var center = new Vector3(0, 1.535f, 0.01f);
        Block(Body.Head, center, new Vector3(0.43f, 0.43f, 0.42f) * size, Skin, 0.46f, 3);
        Blocks(Body.Head, center + new Vector3(0.215f * size, -0.02f, -0.01f), new(0.06f, 0.11f, 0.08f), Skin.Shade(0.95f));
        Block(Body.Head, center + new Vector3(0, -0.045f, 0.215f * size), new(0.065f, 0.055f, 0.06f), Skin.Shade(0.93f), 0.45f);
        for (var side = 1; side >= -1; side -= 2)
        {
            var eye = center + new Vector3(0.092f * side, 0.012f, 0.199f * size);
            Lump(Body.Head, eye, new(0.042f, 0.057f, 0.022f), Color.Hex(0xFBF8F2), 0);
            Lump(Body.Head, eye + new Vector3(-0.005f * side, -0.006f, 0.011f), new(0.028f, 0.043f, 0.016f), eyes ?? Color.Hex(0x2B2320), 0);
            Lump(Body.Head, eye + new Vector3(0.008f, 0.014f, 0.024f), new(0.009f, 0.011f, 0.006f), Color.White, 0);
            if (brows is { } color)
                Plate(Body.Head, eye + new Vector3(0, 0.080f, 0.008f), new(0.105f, 0.030f, 0.035f), color, new(0, 0, frown * side));
        }
    }

    private void Limb(int bone, Color color, float from, float to)
    {
        var (start, end) = (Body.Skeleton.Bones[bone].Pivot, Body.Skeleton.Bones[bone + 1].Pivot);
        var isUpper = Body.Skeleton.Bones[bone].Parent is Body.Chest or Body.Hips;
        Begin(color);

        // Cloth around a joint follows both bones.
        mesh.Bones = isUpper
            ? place => BoneWeights.Between(bone, bone + 1, (end.Y + 0.03f - place.Y) / 0.12f)
            : place => BoneWeights.Between(bone - 1, bone, (start.Y + 0.06f - place.Y) / 0.09f);
        mesh.Rod(start, end, from, to, isCloseUp ? 12 : 7, isCloseUp);
    }

    private static BoneWeights TrunkBones(Vector3 place) => place.Y < Body.Skeleton.Bones[Body.Spine].Pivot.Y
        ? BoneWeights.Between(Body.Hips, Body.Spine, (place.Y - 0.82f) / 0.10f)
        : BoneWeights.Between(Body.Spine, Body.Chest, (place.Y - 0.96f) / 0.14f);
}
