namespace Borvane.Client.Match.Readouts;

/// <summary>Something that a key does, as a box in the corner: its key, its name, how much of it is left.</summary>
internal readonly record struct KeyTile(string Key, string Name)
{
    public const float NameSize = 13;

    public static readonly Vector2 Size = new(112, 58);

    private static readonly Color Back = new(16, 20, 36, 190);
    private static readonly Color Waiting = new(6, 8, 16, 170);
    private static readonly Color Edge = new(120, 130, 160, 150);
    private static readonly Color Chosen = Color.Hex(0xFFC24D);
    private static readonly Color Idle = Color.White.WithOpacity(0.5f);

    public string Left { get; init; } = "";

    /// <summary>It is in the hand.</summary>
    public bool IsChosen { get; init; }

    /// <summary>It would do something now.</summary>
    public bool IsReady { get; init; } = true;

    /// <summary>How much of the wait until then is still to come, 0 to 1.</summary>
    public float Wait { get; init; }

    /// <param name="lines">Its name, as it fits in.</param>
    public void Show(ScreenText screen, Vector2 place, string[] lines)
    {
        var color = IsReady && Wait <= 0 ? Color.White : Idle;
        screen.Box(place, Size, 9, Back, IsChosen ? Chosen : Edge, IsChosen ? 2.5f : 1.5f);
        if (Wait > 0)
            screen.Box(place + new Vector2(0, Size.Y * (1 - Wait) / 2), Size with { Y = Size.Y * Wait }, 9, Waiting);

        KeyCap.Show(screen, place + new Vector2((KeyCap.WidthOf(screen, Key) - Size.X) / 2 + 7, 12), Key);
        screen.Write(Left, place + new Vector2(Size.X / 2 - 8, 5), 19, color, TextAlign.Right);
        for (var i = 0; i < lines.Length; i++)
            screen.Write(lines[i], place - new Vector2(0, lines.Length == 1 ? 19 : 11 + i * 13), NameSize, color, TextAlign.Center);
    }
}
