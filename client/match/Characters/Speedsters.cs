using static Borvane.Animation.Body;

namespace Borvane.Client.Match.Characters;

/// <summary>Heroes who are fast.</summary>
internal static class Speedsters
{
    /// <summary>Two buns of hair, a bamboo steamer on the back.</summary>
    public static void Bao(FigureBuilder figure)
    {
        var mint = Color.Hex(0x2FA88F);
        var black = Color.Hex(0x241C20);
        var bamboo = Color.Hex(0xD6A85C);
        var white = Color.Hex(0xF4EFE4);
        figure.Skin = Color.Hex(0xF3CDA4);
        figure.Dress(mint, white, figure.Skin, Color.Hex(0x2B3A45), Color.Hex(0xE2483D));
        figure.Head(black, -2);
        figure.Mouth(0.07f, 1);
        figure.Hair(black, 0.055f, 0.02f);
        for (var side = 1; side >= -1; side -= 2)
        {
            figure.Lump(Head, new(0.165f * side, 1.79f, -0.02f), new(0.095f, 0.09f, 0.095f), black, 0.04f);
            figure.Turned(Head, new(0.135f * side, 1.735f, -0.02f), Color.Hex(0xE2483D), [
                new(0.04f, 0), new(0.078f, 0), new(0.078f, 0.03f), new(0.04f, 0.03f)], 1, new(0, 0, -28 * side));
        }

        figure.Front(white, 0.07f);
        figure.Collar(white, 0.14f, 0.07f);
        figure.Belt(Color.Hex(0xE2483D), white);
        figure.Blocks(Chest, new(0.13f, 1.15f, 0.145f), new(0.045f, 0.32f, 0.03f), bamboo.Shade(0.6f));
        for (var basket = 0; basket < 3; basket++)
        {
            var foot = new Vector3(0, 0.94f + basket * 0.135f, -0.335f);
            figure.Turned(Chest, foot, bamboo.Shade(basket % 2 == 0 ? 1 : 0.9f), [
                new(0, 0), new(0.185f, 0), new(0.19f, 0.06f), new(0.185f, 0.12f), new(0, 0.12f)], 1);
            figure.Turned(Chest, foot, bamboo.Shade(0.65f), [new(0.17f, 0.045f), new(0.197f, 0.048f), new(0.197f, 0.072f), new(0.17f, 0.075f)], 1);
        }

        figure.Turned(Chest, new(0, 1.345f, -0.335f), bamboo, [new(0, 0), new(0.20f, 0), new(0.19f, 0.03f), new(0.11f, 0.065f), new(0, 0.075f)], 1);
        figure.Lump(Chest, new(0, 1.425f, -0.335f), new(0.032f), bamboo.Shade(0.65f), 0);
    }

    /// <summary>Artificial arms and legs of white plates, light in the joints, a pink bob.</summary>
    public static void Cyber(FigureBuilder figure)
    {
        var white = Color.Hex(0xE6EAF2);
        var dark = Color.Hex(0x252A3A);
        var pink = Color.Hex(0xE84BA8);
        var light = Color.Hex(0x45E8FF);
        figure.Skin = Color.Hex(0xE7B592);
        figure.Trunk(dark, dark);
        figure.IsMetal = true;
        figure.Arms(white, white, dark);
        figure.Legs(white, dark, white);
        figure.Block(Chest, new(0, 1.15f, 0.02f), new(0.37f, 0.26f, 0.33f), white, 0.4f, 2);
        figure.IsMetal = false;
        figure.Head(null);
        figure.Mouth(0.05f, 0, pink.Shade(0.8f));
        figure.Hair(pink, 0.06f, 0.14f);
        figure.Blocks(Head, new(0.215f, 1.50f, 0.03f), new(0.075f, 0.34f, 0.26f), pink, 0.45f);
        figure.Glow = 0.9f;
        figure.Ring(Head, new(0, 1.500f, 0.010f), 0.250f, 0.095f, light, 0.98f);
        figure.Lump(Chest, new(0, 1.17f, 0.185f), new(0.045f, 0.045f, 0.02f), light, 0);
        figure.Rings(RightForearm, new(0.333f, 0.88f, 0), 0.078f, 0.035f, light);
        figure.Rings(RightShin, new(0.14f, 0.41f, 0), 0.092f, 0.035f, light);
        figure.Blocks(RightFoot, new(0.14f, 0.045f, 0.046f), new(0.176f, 0.022f, 0.312f), light);
        figure.Plate(Chest, new(0, 1.13f, -0.175f), new(0.03f, 0.28f, 0.03f), light);
        figure.Glow = 0;
        figure.IsMetal = true;
        figure.Blocks(RightArm, new(0.30f, 1.225f, 0), new(0.19f, 0.15f, 0.20f), white, 0.45f);
        figure.Blocks(Head, new(0.235f, 1.56f, 0.02f), new(0.045f, 0.13f, 0.13f), dark, 0.45f);
    }

    /// <summary>A golden braid, a silver crown, a lilac dress over riding boots.</summary>
    public static void Maiden(FigureBuilder figure)
    {
        var lilac = Color.Hex(0x8D6BD1);
        var gold = Color.Hex(0xF0C04E);
        var silver = Color.Hex(0xDDE3EE);
        var white = Color.Hex(0xF5F0F7);
        figure.Skin = Color.Hex(0xF7D2B5);
        figure.Dress(lilac, white, figure.Skin, Color.Hex(0x4C3B6E), Color.Hex(0x6B452C));
        figure.Head(Color.Hex(0xB98A2E), 5, Color.Hex(0x3A5FA0));
        figure.Mouth(0.055f, 1, Color.Hex(0xC2475A));
        figure.Hair(gold, 0.05f, 0.10f);
        figure.Tail(new(0.02f, 1.50f, -0.25f), new(0.05f, 0.86f, -0.36f), 0.085f, gold, lilac);
        for (var knot = 0; knot < 4; knot++)
        {
            var middle = new Vector3(0.02f + knot * 0.007f, 1.40f - knot * 0.12f, -0.29f - knot * 0.018f);
            var size = new Vector3(0.092f - knot * 0.012f, 0.065f, 0.085f - knot * 0.012f);
            figure.Lump(Hair, middle, size, gold.Shade(knot % 2 == 0 ? 0.92f : 1.05f), 0.06f);
        }

        figure.IsMetal = true;
        figure.Turned(Head, new(0, 1.70f, -0.01f), silver, [new(0.19f, 0), new(0.222f, 0), new(0.228f, 0.045f), new(0.195f, 0.045f)], 1, new(-10, 0, 0));
        for (var point = 0; point < 7; point++)
        {
            var (sin, cos) = MathF.SinCos((point - 3) * 0.50f);
            var foot = new Vector3(0.212f * sin, 1.765f + 0.03f * cos, 0.205f * cos - 0.01f);
            var tip = new Vector3(0.218f * sin, 1.84f + 0.03f * cos, 0.205f * cos - 0.015f);
            figure.Rod(Head, foot, tip, 0.022f, silver, 0.008f, 5);
        }

        figure.IsMetal = false;
        figure.Lump(Head, new(0, 1.80f, 0.205f), new(0.03f, 0.035f, 0.02f), lilac, 0);
        figure.Skirt(lilac, 0.50f, 0.32f, white);
        figure.Belt(white, silver, 0.93f);
        figure.Blocks(RightArm, new(0.295f, 1.20f, 0), new(0.22f, 0.17f, 0.22f), lilac, 0.48f);
        figure.Collar(white, 0.13f, 0.06f);
    }

    /// <summary>A green crest, black leather with studs, a bass on the back.</summary>
    public static void Mohawk(FigureBuilder figure)
    {
        var green = Color.Hex(0x52D62F);
        var leather = Color.Hex(0x26232B);
        var steel = Color.Hex(0xC9CED8);
        var red = Color.Hex(0xC42D3C);
        figure.Skin = Color.Hex(0xF0C3A0);
        figure.Dress(leather, leather, figure.Skin, Color.Hex(0x9C2B39), Color.Hex(0x1C1A20));
        figure.Head(Color.Hex(0x2C6E1E), 14);
        figure.Mouth(0.09f, 1);
        for (var spike = 0; spike < 7; spike++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(54 - spike * 27));
            var root = new Vector3(0, 1.55f + 0.185f * cos, 0.175f * sin);
            figure.Rod(Head, root, root + new Vector3(0, 0.235f * cos + 0.02f, 0.235f * sin), 0.062f, green.Shade(spike % 2 == 0 ? 1 : 0.86f), 0.020f, 6);
        }

        figure.Front(Color.Hex(0xEDE8DE), 0.15f);
        figure.Plate(Chest, new(0.01f, 1.15f, 0.164f), new(0.07f, 0.06f, 0.012f), red, new(0, 0, 45));
        figure.Collar(leather.Shade(1.4f), 0.17f, 0.12f);
        figure.IsMetal = true;
        for (var side = 1; side >= -1; side -= 2)
        {
            for (var stud = 0; stud < 3; stud++)
            {
                var z = -0.06f + stud * 0.06f;
                figure.Rod(side > 0 ? RightArm : LeftArm, new(0.27f * side, 1.27f, z), new(0.30f * side, 1.325f, z), 0.018f, steel, 0.004f, 5);
            }
        }

        figure.Belt(leather, steel);
        figure.IsMetal = false;

        figure.Block(Chest, new(0.10f, 0.95f, -0.215f), new(0.30f, 0.27f, 0.075f), red, 0.48f, 2);
        figure.Block(Chest, new(0.04f, 1.08f, -0.215f), new(0.22f, 0.20f, 0.07f), red, 0.48f, 2);
        figure.Plate(Chest, new(-0.16f, 1.30f, -0.215f), new(0.05f, 0.62f, 0.04f), Color.Hex(0x7A4A28), new(0, 0, 34));
        figure.Plate(Chest, new(-0.35f, 1.58f, -0.215f), new(0.085f, 0.13f, 0.045f), red.Shade(0.7f), new(0, 0, 34));
        figure.Plate(Chest, new(0.09f, 0.97f, -0.258f), new(0.10f, 0.12f, 0.015f), Color.Hex(0xF1ECE0), new(0, 0, 34));
    }

    /// <summary>A red mane, a mask, a black suit with a stone that shines.</summary>
    public static void Ruby(FigureBuilder figure)
    {
        var red = Color.Hex(0xD01F3A);
        var black = Color.Hex(0x1D1A24);
        var gem = Color.Hex(0xFF3358);
        figure.Skin = Color.Hex(0xF6D0B4);
        figure.Dress(black, black, red, black, red);
        figure.Head(null, 0, Color.Hex(0x2E8C5A));
        figure.Mouth(0.06f, 1, red);
        figure.Hair(red, 0.06f, 0.10f);
        figure.Lump(Head, new(0, 1.76f, -0.17f), new(0.12f, 0.10f, 0.12f), red, 0.08f);
        figure.Tail(new(0, 1.74f, -0.24f), new(0, 1.16f, -0.46f), 0.125f, red, black);
        figure.Ring(Head, new(0, 1.480f, 0.006f), 0.236f, 0.130f, black, 0.97f);
        for (var side = 1; side >= -1; side -= 2)
        {
            figure.Lump(Head, new(0.092f * side, 1.547f, 0.222f), new(0.044f, 0.040f, 0.016f), Color.Hex(0xFBF8F2), 0);
            figure.Lump(Head, new(0.088f * side, 1.543f, 0.232f), new(0.025f, 0.033f, 0.012f), Color.Hex(0x2E8C5A), 0);
        }

        figure.Collar(red, 0.16f, 0.09f);
        figure.Rod(Cape, new(0.08f, 1.27f, -0.15f), new(0.16f, 0.92f, -0.24f), 0.045f, red, 0.055f);
        figure.Belt(red, Color.Hex(0xF0C04E));
        figure.Rings(RightLeg, new(0.135f, 0.62f, 0), 0.098f, 0.05f, red);
        figure.Glow = 0.6f;
        figure.IsMetal = true;
        figure.Plate(Chest, new(0, 1.16f, 0.155f), new(0.075f, 0.075f, 0.04f), gem, new(0, 0, 45), 0.02f);
    }
}
