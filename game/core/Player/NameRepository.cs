namespace Borvane.Game.Core;

/// <summary>Names for bots, guests and made-up players.</summary>
public sealed class NameRepository : Singleton<NameRepository>
{
    public const string DEFAULT_NAME = "Guest";

    private static readonly string[] LINE_SEPARATORS = ["\r\n", "\r", "\n"];

    private List<string> availablePlayerNames = [];
    private List<string> availableBotNames = [];

    /// <summary>One name a line.</summary>
    public string PlayerNames { get; init; } = "";

    /// <inheritdoc cref="PlayerNames"/>
    public string BotNames { get; init; } = "";

    public string GetRandomPlayerName() => GetRandomName(availablePlayerNames);

    public string GetRandomBotName() => GetRandomName(availableBotNames);

    /// <summary>Takes a bot's name that no other bot gets. Returns false if all are taken.</summary>
    public bool PopRandomBotName(out string? botName)
    {
        if (!availableBotNames.GetRandom(out var index, out botName))
            return false;

        availableBotNames.RemoveAt(index);
        return true;
    }

    /// <summary>Makes the name of a removed bot available again.</summary>
    public void ReturnBotName(string botName) => availableBotNames.Add(botName);

    public string GetRandomGuestName() => $"{DEFAULT_NAME}{World.Random.Range(1, 99999)}";

    protected override void Init()
    {
        base.Init();
        availablePlayerNames = [.. PlayerNames.Split(LINE_SEPARATORS, StringSplitOptions.None)];
        availableBotNames = [.. BotNames.Split(LINE_SEPARATORS, StringSplitOptions.None)];
    }

    private static string GetRandomName(List<string> names) => names.GetRandom(out _, out var name) ? name : "";
}
