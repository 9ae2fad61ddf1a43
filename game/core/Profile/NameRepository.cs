using System.Diagnostics.CodeAnalysis;

namespace Borvane.Game.Core;

/// <summary>Names for bots and for those who have not chosen one.</summary>
public sealed class NameRepository : Singleton<NameRepository>
{
    private const string DEFAULT_NAME = "Guest";
    private const int GuestNumbers = 99999;

    private static readonly string[] LINE_SEPARATORS = ["\r\n", "\r", "\n"];

    private List<string> availablePlayerNames = [];
    private List<string> availableBotNames = [];

    public string GetRandomPlayerName() => GetRandomName(availablePlayerNames);

    public string GetRandomBotName() => GetRandomName(availableBotNames);

    public string GetRandomGuestName() => DEFAULT_NAME + World.Random.Range(1, GuestNumbers);

    /// <summary>Takes a name that no other bot will get.</summary>
    public bool PopRandomBotName([NotNullWhen(true)] out string? botName)
    {
        botName = null;
        if (availableBotNames.Count == 0)
            return false;

        var place = World.Random.Range(0, availableBotNames.Count);
        botName = availableBotNames[place];
        availableBotNames.RemoveAt(place);
        return true;
    }

    protected override void Init()
    {
        base.Init();
        availablePlayerNames = Lines("Names/playerNames");
        availableBotNames = Lines("Names/botNames");
    }

    private List<string> Lines(string file) => [.. World.Assets.Text(file).Split(LINE_SEPARATORS, StringSplitOptions.None)];

    private string GetRandomName(List<string> names) => names.Count == 0 ? "" : names[World.Random.Range(0, names.Count)];
}
