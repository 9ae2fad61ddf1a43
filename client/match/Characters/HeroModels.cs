namespace Borvane.Client.Match.Characters;

/// <summary>The model of every hero, by character id. Models are built on first use and shared by all worlds.</summary>
public static class HeroModels
{
    /// <summary>Characters are larger in a match: 27 metres from the camera they would be lost among the houses.</summary>
    private const float FromFarAbove = 1.2f;

    private static readonly Dictionary<string, (Build Build, Action<FigureBuilder> Draw)> Drawings = new()
    {
        ["denim"] = (new(), Allrounders.Denim),
        ["detective"] = (new(), Allrounders.Detective),
        ["officer"] = (new(0.94f, Limbs: 0.92f, Size: 0.97f), Allrounders.Officer),
        ["santiago"] = (new(1.02f, 1.12f), Allrounders.Santiago),
        ["satoshi"] = (new(0.96f, Size: 0.98f), Allrounders.Satoshi),
        ["bandido"] = (new(1.06f, 1.16f, 1.04f), Fighters.Bandido),
        ["hitman"] = (new(1.02f), Fighters.Hitman),
        ["outlaw"] = (new(1.04f), Fighters.Outlaw),
        ["saber"] = (new(0.94f, Limbs: 0.92f, Size: 0.97f), Fighters.Saber),
        ["valdez"] = (new(0.98f, 0.92f, 1.08f, Size: 0.98f), Fighters.Valdez),
        ["bao"] = (new(0.92f, 0.98f, 0.94f, 1.04f, Size: 0.92f), Speedsters.Bao),
        ["cyber"] = (new(0.92f, 0.9f, 0.88f, Size: 0.97f), Speedsters.Cyber),
        ["maiden"] = (new(0.90f, 0.92f, 0.86f, Size: 0.95f), Speedsters.Maiden),
        ["mohawk"] = (new(0.94f, 0.9f, 0.92f, Size: 0.98f), Speedsters.Mohawk),
        ["ruby"] = (new(0.90f, 0.9f, 0.86f, Size: 0.96f), Speedsters.Ruby),
        ["chao"] = (new(1.22f, 1.42f, 1.22f, 1.02f, Size: 1.03f), Tanks.Chao),
        ["delacruz"] = (new(1.30f, 1.20f, 1.36f, Size: 1.07f), Tanks.DelaCruz),
        ["guardian"] = (new(1.28f, 1.18f, 1.30f, Size: 1.07f), Tanks.Guardian),
        ["raja"] = (new(1.24f, 1.38f, 1.24f, Size: 1.05f), Tanks.Raja),
        ["warrior"] = (new(1.26f, 1.10f, 1.32f, Size: 1.06f), Tanks.Warrior),
    };

    private static readonly Dictionary<string, Lazy<Model>> FromAbove = Drawings.Keys.ToDictionary(id => id, id => new Lazy<Model>(() => Draw(id, false)));

    private static readonly Dictionary<string, Lazy<Model>> CloseUp = Drawings.Keys.ToDictionary(id => id, id => new Lazy<Model>(() => Draw(id, true)));

    public static IEnumerable<string> Names => Drawings.Keys;

    /// <summary>The model for matches; null for an unknown character.</summary>
    public static Model? Find(string characterId) => FromAbove.GetValueOrDefault(characterId)?.Value;

    /// <summary>The detailed model for the lobby, where the player looks at one hero for long.</summary>
    public static Model? FindCloseUp(string characterId) => CloseUp.GetValueOrDefault(characterId)?.Value;

    private static Model Draw(string id, bool isCloseUp)
    {
        var (build, draw) = Drawings[id];
        if (!isCloseUp)
            build = build with { Size = build.Size * FromFarAbove };

        var figure = new FigureBuilder(build, isCloseUp);
        draw(figure);
        return figure.Finish(id);
    }
}
