using static Borvane.Animation.Body;

namespace Borvane.Client.Match.Characters;

/// <summary>Heroes who are hard to bring down.</summary>
internal static class Tanks
{
    /// <summary>A bare head, a white beard, a robe of jade.</summary>
    public static void Chao(FigureBuilder figure)
    {
        var jade = Color.Hex(0x2F8A62);
        var gold = Color.Hex(0xE3B04B);
        var white = Color.Hex(0xF2EFE8);
        var brown = Color.Hex(0x5B3A24);
        figure.Skin = Color.Hex(0xEDBE93);
        figure.Dress(jade, jade, figure.Skin, brown, Color.Hex(0x2A2620));
        figure.Head(white, -10);
        figure.Beard(white, 0.24f, 0.30f);
        figure.Moustache(white, 0.13f, 48);
        figure.Lump(Head, new(0, 1.80f, -0.06f), new(0.075f, 0.07f, 0.075f), white, 0.05f);
        figure.Blocks(Head, new(0.20f, 1.50f, -0.06f), new(0.07f, 0.16f, 0.20f), white, 0.45f);
        figure.Skirt(jade, 0.26f, 0.40f, gold);
        figure.Belt(gold, jade.Shade(0.7f), 0.94f);
        figure.Plate(Chest, new(0.04f, 1.14f, 0.195f), new(0.06f, 0.36f, 0.03f), gold, new(4, 0, -20));
        figure.Rings(RightForearm, new(0.338f, 0.72f, 0), 0.125f, 0.13f, jade);
        figure.Rings(RightForearm, new(0.338f, 0.695f, 0), 0.130f, 0.045f, gold);

        // A teapot at the hip.
        figure.IsMetal = true;
        figure.Turned(Hips, new(-0.34f, 0.72f, -0.04f), Color.Hex(0xB5533A), [
            new(0, 0), new(0.07f, 0), new(0.10f, 0.06f), new(0.075f, 0.12f), new(0, 0.14f)], 1);
        figure.Rod(Hips, new(-0.36f, 0.77f, 0.04f), new(-0.38f, 0.85f, 0.12f), 0.022f, Color.Hex(0xB5533A), 0.014f);
    }

    /// <summary>A wrestler: a blue mask with golden eyes, a bare chest, a champion's belt.</summary>
    public static void DelaCruz(FigureBuilder figure)
    {
        var blue = Color.Hex(0x2450B8);
        var gold = Color.Hex(0xF2BE32);
        var white = Color.Hex(0xF4F1EA);
        figure.Skin = blue;
        figure.Head(null);
        for (var side = 1; side >= -1; side -= 2)
        {
            figure.Lump(Head, new(0.096f * side, 1.548f, 0.205f), new(0.076f, 0.088f, 0.022f), gold, 0);
            figure.Lump(Head, new(0.093f * side, 1.545f, 0.219f), new(0.044f, 0.056f, 0.018f), Color.Hex(0xFBF8F2), 0);
            figure.Lump(Head, new(0.089f * side, 1.540f, 0.232f), new(0.028f, 0.040f, 0.014f), Color.Hex(0x2B2320), 0);
            figure.Plate(Head, new(0.07f * side, 1.705f, 0.13f), new(0.05f, 0.15f, 0.05f), gold, new(-48, 0, -24 * side), 0.02f);
        }

        figure.Block(Head, new(0, 1.41f, 0.165f), new(0.17f, 0.085f, 0.09f), Color.Hex(0xC07C4E), 0.45f);
        figure.Mouth(0.10f, 0);
        figure.Plate(Head, new(0, 1.73f, -0.05f), new(0.07f, 0.06f, 0.34f), gold, default, 0.02f);
        figure.Skin = Color.Hex(0xC07C4E);
        figure.Trunk(figure.Skin, blue);
        figure.Arms(figure.Skin, blue, gold);
        figure.Legs(blue, white, gold);
        figure.Blocks(Chest, new(0.125f, 1.175f, 0.12f), new(0.235f, 0.17f, 0.12f), figure.Skin.Shade(1.06f), 0.48f);
        figure.Belt(white, gold, 0.90f);
        figure.IsMetal = true;
        figure.Turned(Hips, new(0, 0.91f, 0.155f), gold, [new(0, 0), new(0.115f, 0), new(0.11f, 0.035f), new(0, 0.045f)], 1, new(90, 0, 0));
        figure.IsMetal = false;
        figure.Cape(gold, 0.58f, 0.56f, blue);
        figure.Blocks(RightShin, new(0.14f, 0.44f, 0.08f), new(0.16f, 0.13f, 0.09f), gold);
    }

    /// <summary>Grey steel, a yellow slit to look through, a shield on the back.</summary>
    public static void Guardian(FigureBuilder figure)
    {
        var steel = Color.Hex(0x7E8CA3);
        var dark = Color.Hex(0x333B4B);
        var yellow = Color.Hex(0xFFC62B);
        figure.Skin = dark;
        figure.IsMetal = true;
        figure.Dress(steel, dark, steel, dark, steel);
        figure.Block(Head, new(0, 1.55f, 0), new(0.49f, 0.50f, 0.48f), steel, 0.36f, 2);
        figure.Block(Head, new(0, 1.545f, 0.20f), new(0.37f, 0.12f, 0.11f), dark, 0.4f);
        figure.Plate(Head, new(0, 1.44f, 0.235f), new(0.055f, 0.16f, 0.05f), steel.Shade(1.15f));
        figure.Plate(Head, new(0, 1.80f, -0.01f), new(0.07f, 0.07f, 0.42f), yellow, default, 0.025f);
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
            figure.Lump(side > 0 ? RightArm : LeftArm, new(0.335f * side, 1.235f, 0), new(0.165f, 0.125f, 0.165f), steel, 0);

        figure.Rings(RightArm, new(0.335f, 1.15f, 0), 0.155f, 0.04f, yellow);
        figure.Block(Chest, new(0, 1.14f, 0.06f), new(0.50f, 0.32f, 0.33f), steel.Shade(1.1f), 0.4f, 2);
        figure.Blocks(RightLeg, new(0.15f, 0.64f, 0.05f), new(0.22f, 0.22f, 0.18f), steel, 0.4f);
        figure.Blocks(RightShin, new(0.14f, 0.30f, 0.04f), new(0.20f, 0.28f, 0.19f), steel, 0.4f);
        figure.Rings(RightForearm, new(0.338f, 0.70f, 0), 0.112f, 0.20f, steel);
        figure.Belt(dark, yellow, 0.90f);
        figure.Turned(Chest, new(0, 1.08f, -0.20f), steel, [new(0, 0), new(0.36f, 0), new(0.37f, 0.03f), new(0.30f, 0.07f), new(0, 0.11f)], 1, new(-90, 0, 0));
        figure.Turned(Chest, new(0, 1.08f, -0.205f), yellow, [
            new(0.31f, 0.02f), new(0.375f, 0.02f), new(0.375f, 0.045f), new(0.32f, 0.075f)], 1, new(-90, 0, 0));
        figure.Lump(Chest, new(0, 1.08f, -0.32f), new(0.085f, 0.085f, 0.04f), yellow, 0);
        figure.Glow = 1;
        figure.Plate(Head, new(0, 1.548f, 0.25f), new(0.30f, 0.038f, 0.02f), yellow);
    }

    /// <summary>A saffron turban with a feather, purple and gold.</summary>
    public static void Raja(FigureBuilder figure)
    {
        var saffron = Color.Hex(0xF08A1D);
        var purple = Color.Hex(0x6A2C91);
        var gold = Color.Hex(0xF2BC3A);
        var black = Color.Hex(0x221A1C);
        figure.Skin = Color.Hex(0xA8683C);
        figure.Dress(purple, purple, figure.Skin, Color.Hex(0xF3E9D6), gold);
        figure.Head(black, 8);
        figure.Beard(black, 0.10f, 0.39f);
        figure.Moustache(black, 0.15f, -14);
        for (var fold = 0; fold < 4; fold++)
            figure.Turned(Head, new(0, 1.635f + fold * 0.052f, -0.02f), saffron.Shade(fold % 2 == 0 ? 1 : 0.88f), [
                new(0, 0), new(0.235f - fold * 0.022f, 0), new(0.272f - fold * 0.030f, 0.045f),
                new(0.235f - fold * 0.034f, 0.09f), new(0, 0.10f)], 1, new(-10 + fold * 3, 0, fold % 2 == 0 ? 7 : -7));

        figure.IsMetal = true;
        figure.Lump(Head, new(0, 1.735f, 0.25f), new(0.05f, 0.06f, 0.025f), gold, 0);
        figure.Lump(Head, new(0, 1.735f, 0.272f), new(0.026f, 0.034f, 0.015f), Color.Hex(0xD32246), 0);
        figure.IsMetal = false;
        figure.Rod(Head, new(0, 1.79f, 0.22f), new(0.03f, 2.02f, 0.12f), 0.034f, Color.Hex(0xF6F1E8), 0.014f);
        figure.IsMetal = true;
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
            figure.Lump(side > 0 ? RightArm : LeftArm, new(0.33f * side, 1.235f, 0), new(0.15f, 0.105f, 0.155f), gold, 0);

        figure.Block(Chest, new(0, 1.17f, 0.10f), new(0.40f, 0.22f, 0.27f), gold, 0.42f, 2);
        figure.Lump(Chest, new(0, 1.17f, 0.235f), new(0.045f, 0.045f, 0.02f), Color.Hex(0xD32246), 0);
        figure.Rings(RightForearm, new(0.338f, 0.70f, 0), 0.105f, 0.12f, gold);
        figure.IsMetal = false;
        figure.Skirt(purple, 0.42f, 0.37f, gold);
        figure.Belt(saffron, gold, 0.93f);
    }

    /// <summary>A bronze helmet with a red crest, a red cape, bare arms.</summary>
    public static void Warrior(FigureBuilder figure)
    {
        var bronze = Color.Hex(0xC98A3B);
        var red = Color.Hex(0xB8232B);
        var leather = Color.Hex(0x6B3F22);
        figure.Skin = Color.Hex(0xD69A6B);
        figure.Trunk(leather, leather);
        figure.Arms(figure.Skin, figure.Skin, figure.Skin);
        figure.Legs(figure.Skin, figure.Skin, leather);
        figure.Head(null);
        figure.IsMetal = true;
        figure.Block(Head, new(0, 1.60f, -0.03f), new(0.49f, 0.42f, 0.47f), bronze, 0.46f, 3);
        figure.Blocks(Head, new(0.185f, 1.45f, 0.12f), new(0.10f, 0.25f, 0.20f), bronze, 0.42f);
        figure.Block(Head, new(0, 1.645f, 0.165f), new(0.39f, 0.075f, 0.13f), bronze.Shade(1.12f), 0.45f);
        figure.Plate(Head, new(0, 1.555f, 0.235f), new(0.045f, 0.15f, 0.035f), bronze.Shade(1.12f));
        figure.Block(Chest, new(0, 1.12f, 0.01f), new(0.55f, 0.35f, 0.36f), bronze, 0.4f, 2);
        figure.Blocks(Chest, new(0.12f, 1.17f, 0.14f), new(0.22f, 0.15f, 0.11f), bronze.Shade(1.1f), 0.48f);
        figure.Rings(RightForearm, new(0.338f, 0.72f, 0), 0.108f, 0.17f, bronze);
        figure.Blocks(RightShin, new(0.14f, 0.30f, 0.045f), new(0.19f, 0.30f, 0.17f), bronze, 0.42f);
        figure.IsMetal = false;
        for (var tuft = 0; tuft < 8; tuft++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(50 - tuft * 25));
            var root = new Vector3(0, 1.58f + 0.215f * cos, -0.02f + 0.215f * sin);
            figure.Rod(Head, root, root + new Vector3(0, 0.12f * cos + 0.01f, 0.12f * sin), 0.068f, red.Shade(tuft % 2 == 0 ? 1 : 0.9f), 0.052f, 6);
        }

        figure.Skirt(red, 0.56f, 0.33f, bronze);
        figure.Belt(leather, bronze, 0.91f);
        figure.Cape(red, 0.62f, 0.34f);
    }
}
