using static Borvane.Animation.Body;

namespace Borvane.Client.Match.Characters;

/// <summary>Heroes who do everything well.</summary>
internal static class Allrounders
{
    /// <summary>A denim jacket, a red kerchief, a wrench on the back.</summary>
    public static void Denim(FigureBuilder figure)
    {
        var denim = Color.Hex(0x3D6291);
        var red = Color.Hex(0xC8372D);
        var leather = Color.Hex(0x8A5527);
        var steel = Color.Hex(0xA9B4C2);
        figure.Skin = Color.Hex(0xD99A6C);
        figure.Dress(denim, denim, leather, Color.Hex(0x2C3446), leather);
        figure.Head(Color.Hex(0x4A2B18), 4);
        figure.Mouth(0.09f, 1);
        figure.Hair(Color.Hex(0x5B341C), 0.02f, 0.05f);
        figure.Cap(red);
        figure.Lump(Head, new(0.06f, 1.63f, -0.27f), new(0.09f, 0.05f, 0.04f), red);
        figure.Lump(Head, new(-0.06f, 1.63f, -0.27f), new(0.09f, 0.05f, 0.04f), red);
        figure.Front(Color.Hex(0xEFE6D2));
        figure.Blocks(Chest, new(0.14f, 1.16f, 0.155f), new(0.10f, 0.09f, 0.03f), denim.Shade(0.8f));
        figure.Collar(denim.Shade(1.2f), 0.16f, 0.08f);
        figure.Belt(leather, steel);
        figure.Blocks(Hips, new(0.21f, 0.83f, 0.03f), new(0.09f, 0.14f, 0.15f), leather.Shade(0.8f));

        figure.IsMetal = true;
        figure.Plate(Chest, new(0, 1.10f, -0.20f), new(0.075f, 0.52f, 0.05f), steel, new(0, 0, 34));
        figure.Plate(Chest, new(-0.19f, 1.36f, -0.20f), new(0.06f, 0.15f, 0.055f), steel, new(0, 0, 8));
        figure.Plate(Chest, new(-0.10f, 1.40f, -0.20f), new(0.06f, 0.13f, 0.055f), steel, new(0, 0, 60));
    }

    /// <summary>A trench coat and a fedora.</summary>
    public static void Detective(FigureBuilder figure)
    {
        var coat = Color.Hex(0xB08B5A);
        var dark = Color.Hex(0x4A3526);
        var shirt = Color.Hex(0xEDE6D6);
        figure.Dress(coat, coat, Color.Hex(0x6B4A30), Color.Hex(0x3B3A42), dark);
        figure.Head(dark, 10);
        figure.Mouth(0.06f, -0.5f);
        figure.Hair(dark, 0, 0.03f);
        figure.Hat(Color.Hex(0x8C6A44), dark, 0.20f, 0.20f, 0.345f, 0.015f);
        figure.Skirt(coat, 0.40f, 0.30f);
        figure.Belt(Color.Hex(0x7A5A36), Color.Hex(0xD8B45A), 0.92f);
        figure.Front(shirt, 0.12f);
        figure.Plate(Chest, new(0, 1.15f, 0.168f), new(0.045f, 0.22f, 0.02f), Color.Hex(0x2F6F73));
        figure.Blocks(Chest, new(0.09f, 1.20f, 0.155f), new(0.09f, 0.20f, 0.04f), coat.Shade(1.12f));
        figure.Collar(coat.Shade(1.12f), 0.17f, 0.13f);
        figure.Blocks(RightArm, new(0.295f, 1.235f, 0), new(0.20f, 0.06f, 0.19f), coat.Shade(0.85f));
    }

    /// <summary>A white-topped cap, a navy uniform, a badge.</summary>
    public static void Officer(FigureBuilder figure)
    {
        var navy = Color.Hex(0x24365E);
        var white = Color.Hex(0xF2EFE8);
        var gold = Color.Hex(0xE8B93E);
        var hair = Color.Hex(0x2E1C16);
        figure.Skin = Color.Hex(0xA8683F);
        figure.Trunk(navy, Color.Hex(0x1C2740));
        figure.Arms(navy, navy, white);
        figure.Legs(Color.Hex(0x1C2740), Color.Hex(0x1C2740), Color.Hex(0x15171E));
        figure.Head(hair, 6);
        figure.Mouth(0.06f, 0, Color.Hex(0xA8423C));
        figure.Hair(hair, 0.03f, 0.06f);
        figure.Tail(new(0, 1.55f, -0.25f), new(0, 1.27f, -0.34f), 0.075f, hair, gold);
        figure.Turned(Head, new(0, 1.67f, -0.01f), navy, [new(0, 0), new(0.215f, 0), new(0.22f, 0.07f), new(0, 0.08f)], 1, new(-8, 0, 0));
        figure.Turned(Head, new(0, 1.735f, -0.02f), white, [new(0.20f, 0), new(0.275f, 0.04f), new(0.255f, 0.075f), new(0, 0.095f)], 1, new(-8, 0, 0));
        figure.IsMetal = true;
        figure.Block(Head, new(0, 1.675f, 0.22f), new(0.32f, 0.035f, 0.17f), Color.Hex(0x14161D), 0.48f, 2);
        figure.Lump(Head, new(0, 1.74f, 0.22f), new(0.045f, 0.05f, 0.025f), gold, 0);
        figure.Lump(Chest, new(-0.11f, 1.18f, 0.155f), new(0.042f, 0.05f, 0.02f), gold, 0);
        figure.IsMetal = false;
        figure.Plate(Chest, new(0, 1.17f, 0.15f), new(0.05f, 0.24f, 0.025f), Color.Hex(0x6C97C9));
        figure.Blocks(RightArm, new(0.29f, 1.255f, 0), new(0.17f, 0.035f, 0.13f), gold);
        figure.Belt(Color.Hex(0x15171E), gold);
        figure.Blocks(Hips, new(0.20f, 0.84f, 0.02f), new(0.07f, 0.11f, 0.13f), Color.Hex(0x15171E));
    }

    /// <summary>An old fisherman: all in yellow, with a white beard.</summary>
    public static void Santiago(FigureBuilder figure)
    {
        var yellow = Color.Hex(0xE9B21C);
        var white = Color.Hex(0xEFEBE2);
        var teal = Color.Hex(0x2C5E6E);
        figure.Skin = Color.Hex(0xC98A5E);
        figure.Dress(yellow, yellow, figure.Skin, teal, Color.Hex(0x2A3F47));
        figure.Head(white, -4);
        figure.Hair(white, 0, 0.06f);
        figure.Beard(white, 0.15f);
        figure.Moustache(white, 0.11f, 30);
        figure.Turned(Head, new(0, 1.625f, -0.04f), yellow, [
            new(0, 0), new(0.30f, -0.05f), new(0.325f, -0.035f), new(0.235f, 0.035f),
            new(0.205f, 0.10f), new(0.14f, 0.175f), new(0, 0.20f)], 1.12f, new(-14, 0, 0));
        figure.Turned(Head, new(0, 1.645f, -0.035f), yellow.Shade(0.75f), [
            new(0.20f, 0.02f), new(0.232f, 0.025f), new(0.228f, 0.05f), new(0.20f, 0.055f)], 1.1f, new(-14, 0, 0));
        figure.Skirt(yellow, 0.52f, 0.27f, yellow.Shade(0.8f));
        figure.Plate(Chest, new(0, 1.10f, 0.165f), new(0.035f, 0.36f, 0.02f), yellow.Shade(0.75f));
        for (var button = 0; button < 3; button++)
            figure.Lump(Chest, new(0.045f, 1.22f - button * 0.11f, 0.172f), new(0.02f, 0.02f, 0.012f), Color.Hex(0x5A3A1E), 0);

        // A fish at the hip.
        figure.IsMetal = true;
        figure.Lump(Hips, new(-0.27f, 0.74f, 0.02f), new(0.045f, 0.13f, 0.075f), Color.Hex(0x7FA9C4), 0);
        figure.Plate(Hips, new(-0.27f, 0.60f, 0.02f), new(0.02f, 0.07f, 0.12f), Color.Hex(0x7FA9C4));
    }

    /// <summary>An orange hood and glasses that glow.</summary>
    public static void Satoshi(FigureBuilder figure)
    {
        var orange = Color.Hex(0xE07A1F);
        var dark = Color.Hex(0x23252E);
        var light = Color.Hex(0x7CF0E0);
        figure.Skin = Color.Hex(0xE9C09A);
        figure.Dress(orange, orange, dark, dark, Color.Hex(0xE8E6E0));
        figure.Head(null);
        figure.Mouth(0.05f);
        figure.Hair(dark, 0.06f);
        figure.Block(Head, new(0, 1.575f, -0.055f), new(0.53f, 0.50f, 0.46f), orange, 0.46f, 3);
        figure.Block(Head, new(0, 1.56f, 0.145f), new(0.45f, 0.42f, 0.09f), Color.Hex(0x3A2016), 0.45f, 2);
        figure.Block(Head, new(0, 1.535f, 0.165f), new(0.37f, 0.36f, 0.10f), figure.Skin, 0.45f, 2);
        figure.Block(Head, new(0, 1.68f, 0.17f), new(0.34f, 0.10f, 0.10f), dark, 0.45f);
        figure.Glasses(dark, light, 0.082f, 0.8f);
        figure.Collar(orange.Shade(0.82f), 0.20f, 0.10f);
        figure.Blocks(Chest, new(0.055f, 1.14f, 0.16f), new(0.018f, 0.16f, 0.018f), Color.Hex(0xF4EFE4));
        figure.Block(Spine, new(0, 0.98f, 0.135f), new(0.28f, 0.13f, 0.05f), orange.Shade(0.85f));
        figure.Block(Chest, new(0, 1.11f, -0.21f), new(0.34f, 0.36f, 0.13f), dark, 0.3f, 2);
        figure.Glow = 0.8f;
        for (var line = 0; line < 3; line++)
            figure.Plate(Chest, new(0, 1.20f - line * 0.08f, -0.278f), new(0.20f - line * 0.04f, 0.022f, 0.012f), light);
    }
}
