using static Borvane.Animation.Body;

namespace Borvane.Client.Match.Characters;

/// <summary>Heroes who hit hard.</summary>
internal static class Fighters
{
    /// <summary>A large moustache, a very wide hat and a striped poncho.</summary>
    public static void Bandido(FigureBuilder figure)
    {
        var red = Color.Hex(0xB5382A);
        var straw = Color.Hex(0xD9A94E);
        var green = Color.Hex(0x2E7A5B);
        var dark = Color.Hex(0x2A1B14);
        figure.Skin = Color.Hex(0xC68757);
        figure.Dress(Color.Hex(0xEFE4CC), Color.Hex(0xEFE4CC), figure.Skin, Color.Hex(0x5B4632), Color.Hex(0x7A4B27));
        figure.Head(dark, 6);
        figure.Hair(dark, 0.02f, 0.04f);
        figure.Moustache(dark, 0.19f, 14);
        figure.Hat(straw, red, 0.185f, 0.25f, 0.47f, 0.065f, -11);
        figure.Turned(Head, new(0, 1.645f, -0.02f), red, [
            new(0.455f, 0.058f), new(0.482f, 0.062f), new(0.482f, 0.092f), new(0.452f, 0.094f)], 1, new(-11, 0, 0));
        Poncho(figure, red, [(0.30f, straw), (0.50f, green), (0.72f, straw)]);
        figure.Belt(Color.Hex(0x5B3A20), straw);
    }

    /// <summary>A bowler, a black suit, white gloves.</summary>
    public static void Hitman(FigureBuilder figure)
    {
        var black = Color.Hex(0x20222B);
        var white = Color.Hex(0xF3F0EA);
        var red = Color.Hex(0xB3202C);
        figure.Skin = Color.Hex(0xF2CBAE);
        figure.Dress(black, black, white, black, Color.Hex(0x0F1014));
        figure.Head(Color.Hex(0x3A2A22), 3);
        figure.Mouth(0.05f);
        figure.Hair(Color.Hex(0x3A2A22), 0, 0.02f);
        figure.Moustache(Color.Hex(0x3A2A22), 0.06f, 4);
        figure.Turned(Head, new(0, 1.65f, -0.015f), black, [
            new(0, 0), new(0.265f, 0.012f), new(0.285f, 0.032f), new(0.262f, 0.034f),
            new(0.205f, 0.03f), new(0.20f, 0.11f), new(0.15f, 0.18f), new(0, 0.205f)], 1, new(-7, 0, 0));
        figure.Turned(Head, new(0, 1.65f, -0.015f), red, [new(0.18f, 0.03f), new(0.212f, 0.032f), new(0.21f, 0.075f), new(0.18f, 0.08f)], 1, new(-7, 0, 0));
        figure.Front(white, 0.15f);
        figure.Plate(Chest, new(0, 1.14f, 0.168f), new(0.042f, 0.24f, 0.02f), red);
        figure.Plate(Chest, new(0.085f, 1.17f, 0.163f), new(0.05f, 0.26f, 0.03f), black.Shade(1.5f), new(0, 0, -14));
        figure.Plate(Chest, new(-0.085f, 1.17f, 0.163f), new(0.05f, 0.26f, 0.03f), black.Shade(1.5f), new(0, 0, 14));
        figure.Collar(white, 0.13f, 0.09f);
        figure.Lump(Chest, new(-0.15f, 1.20f, 0.155f), new(0.035f, 0.035f, 0.025f), red, 0.2f);
        figure.Rings(RightForearm, new(0.34f, 0.70f, 0), 0.085f, 0.05f, white);
    }

    /// <summary>A brown hat, a long dark coat, a red kerchief over the face.</summary>
    public static void Outlaw(FigureBuilder figure)
    {
        var brown = Color.Hex(0x5E3A20);
        var coat = Color.Hex(0x3C3330);
        var red = Color.Hex(0xC23325);
        var gold = Color.Hex(0xD9A941);
        figure.Dress(coat, coat, brown, Color.Hex(0x44506B), brown);
        figure.Front(Color.Hex(0xD8C6A2), 0.20f);
        figure.Head(Color.Hex(0x2E1D12), 16);
        figure.Hair(Color.Hex(0x2E1D12), 0, 0.07f);
        figure.Hat(brown, gold, 0.195f, 0.22f, 0.37f, 0.01f);
        for (var side = 1; side >= -1; side -= 2)
            figure.Lump(Head, new(0.345f * side, 1.685f, -0.02f), new(0.032f, 0.040f, 0.23f), brown, 0);

        figure.Block(Head, new(0, 1.43f, 0.055f), new(0.40f, 0.17f, 0.375f), red, 0.46f, 2);
        figure.Plate(Head, new(0, 1.35f, 0.19f), new(0.19f, 0.14f, 0.03f), red, new(-12, 0, 45));
        figure.Skirt(coat, 0.34f, 0.31f);
        figure.Blocks(Chest, new(0.155f, 1.10f, 0.09f), new(0.19f, 0.40f, 0.20f), coat, 0.3f);
        figure.Strap(brown);
        figure.IsMetal = true;
        for (var round = 0; round < 5; round++)
            figure.Lump(Chest, new(0.13f - round * 0.062f, 1.235f - round * 0.079f, 0.19f), new(0.016f, 0.03f, 0.016f), gold, 0);

        figure.IsMetal = false;
        figure.Belt(brown, gold);
    }

    /// <summary>Silver hair, a red band, a sword on the back.</summary>
    public static void Saber(FigureBuilder figure)
    {
        var white = Color.Hex(0xF0EDE6);
        var teal = Color.Hex(0x1F6E78);
        var red = Color.Hex(0xCF2F3A);
        var silver = Color.Hex(0xB4BACB);
        figure.Skin = Color.Hex(0xF1CBA6);
        figure.Dress(white, white, Color.Hex(0x2B2F3A), teal, Color.Hex(0x2B2F3A));
        figure.Head(Color.Hex(0x8E93A3), 9, Color.Hex(0x1E5963));
        figure.Mouth(0.05f, 0.5f, Color.Hex(0xB4474A));
        figure.Hair(silver, 0.05f, 0.05f);
        figure.Lump(Head, new(0, 1.80f, -0.17f), new(0.095f, 0.085f, 0.095f), silver, 0.06f);
        figure.Ring(Head, new(0, 1.745f, -0.13f), 0.085f, 0.035f, red, 1, new(-35, 0, 0));
        for (var side = 1; side >= -1; side -= 2)
            figure.Rod(Head, new(0.20f * side, 1.64f, 0.10f), new(0.215f * side, 1.38f, 0.09f), 0.038f, silver, 0.014f);

        figure.Headband(red);
        figure.Rod(Hair, new(0.03f, 1.64f, -0.23f), new(0.10f, 1.36f, -0.36f), 0.022f, red, 0.03f);
        figure.Rod(Hair, new(-0.03f, 1.64f, -0.23f), new(-0.07f, 1.30f, -0.37f), 0.022f, red, 0.03f);
        figure.Skirt(teal, 0.30f, 0.30f, teal.Shade(0.7f));
        figure.Plate(Chest, new(0.05f, 1.14f, 0.158f), new(0.06f, 0.32f, 0.025f), teal, new(0, 0, -24));
        figure.Plate(Chest, new(-0.05f, 1.14f, 0.164f), new(0.06f, 0.32f, 0.025f), teal, new(0, 0, 24));
        figure.Belt(red, red.Shade(0.8f), 0.93f);

        figure.Plate(Chest, new(0.02f, 1.12f, -0.19f), new(0.055f, 0.74f, 0.045f), Color.Hex(0x22242C), new(0, 0, 42));
        figure.IsMetal = true;
        figure.Turned(Chest, new(-0.235f, 1.40f, -0.19f), Color.Hex(0xE0B44A), [
            new(0, 0), new(0.065f, 0), new(0.065f, 0.022f), new(0, 0.022f)], 1, new(0, 0, 42));
        figure.IsMetal = false;
        figure.Rod(Chest, new(-0.25f, 1.42f, -0.19f), new(-0.36f, 1.54f, -0.19f), 0.026f, red);
    }

    /// <summary>A coral band, black braids, taped fists.</summary>
    public static void Valdez(FigureBuilder figure)
    {
        var coral = Color.Hex(0xF0566B);
        var black = Color.Hex(0x231A1C);
        var tape = Color.Hex(0xF0EADF);
        figure.Skin = Color.Hex(0xB9774A);
        figure.Trunk(coral, Color.Hex(0x2A2C38));
        figure.Block(Spine, new(0, 0.965f, 0), new(0.385f, 0.13f, 0.27f), figure.Skin, 0.45f, 2);
        figure.Arms(figure.Skin, tape, coral);
        figure.Legs(Color.Hex(0x2A2C38), figure.Skin, Color.Hex(0xF4F1EA));
        figure.Head(black, 9);
        figure.Mouth(0.08f, 1, Color.Hex(0x9C3A3A));
        figure.Hair(black, 0.035f, 0.04f);
        figure.Headband(coral, 0.07f);
        figure.Tail(new(0.12f, 1.62f, -0.22f), new(0.17f, 1.22f, -0.32f), 0.058f, black, coral);
        figure.Tail(new(-0.12f, 1.62f, -0.22f), new(-0.17f, 1.22f, -0.32f), 0.058f, black, coral);
        figure.Blocks(Chest, new(0.13f, 1.24f, 0), new(0.055f, 0.12f, 0.315f), coral, 0.4f);
        figure.Belt(coral, Color.Hex(0xF6D25A), 0.87f);
        figure.Blocks(RightLeg, new(0.235f, 0.66f, 0), new(0.025f, 0.26f, 0.07f), coral);
        figure.Blocks(RightShin, new(0.14f, 0.46f, 0.075f), new(0.12f, 0.11f, 0.06f), Color.Hex(0x2A2C38));
    }

    private static void Poncho(FigureBuilder figure, Color color, ReadOnlySpan<(float Place, Color Color)> stripes)
    {
        Vector2 At(float part, float wider = 0) => new(0.13f + 0.25f * MathF.Pow(part, 0.75f) + wider, 1.315f - 0.43f * part);
        figure.Turned(Chest, default, color, [new(0.30f, 0.90f), At(1), At(0.8f), At(0.6f), At(0.4f), At(0.2f), At(0), new(0.08f, 1.33f)], 0.80f);
        foreach (var (place, stripe) in stripes)
            figure.Turned(Chest, default, stripe, [
                At(place + 0.12f, -0.01f), At(place + 0.115f, 0.008f), At(place, 0.008f), At(place - 0.005f, -0.01f)], 0.80f);
    }
}
