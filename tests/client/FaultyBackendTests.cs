using Borvane.Client.Flow;
using Borvane.Client.Lobby;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Services;
using Borvane.Client.Ui;
using Borvane.Engine;
using Borvane.Protocol.Assets;
using Web;
using WQZ;

namespace Borvane.Tests.Client;

/// <summary>A player presses random buttons while every tenth response of the backend is faulty.</summary>
public sealed class FaultyBackendTests : IDisposable
{
    private const double Frame = 0.05;
    private const int Rounds = 8;
    private const int Presses = 30;
    private const int SecondsToWait = 60;

    /// <summary>Levels and XP are not items of the inventory: they come with the player's progress.</summary>
    private static readonly string[] Levels =
        ["id_item_currency_account_xp", "id_item_currency_account_level", "id_item_currency_season_xp", "id_item_currency_season_level"];

    private readonly OnlineBackend backend = new();
    private readonly WholeMatches matches = new();

    public void Dispose()
    {
        matches.Dispose();
        backend.Dispose();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Faulty_responses_never_block_the_game_or_lose_purchases(int seed)
    {
        var random = new Random(seed);
        var player = StartClient(new FaultyWeb(backend, seed));
        for (var round = 0; round < Rounds; round++)
        {
            for (var press = 0; press < Presses; press++)
            {
                Run(player, 0.1 + random.NextDouble() * 0.9);
                PressAny(player, random);
            }

            // On any screen, the client soon has the same inventory as the backend.
            Assert.True(IsSoon(player, () => FindDifferences(player.Client).Length == 0), string.Join('\n', FindDifferences(player.Client)));
        }

        Assert.True(IsSoon(player, () => player.IsLobbyReady, goesBack: true), player.Texts);
        Assert.NotEmpty(backend.Inventory!.Done);
        Assert.Empty(matches.Errors);
    }

    private static void Run(TestPlayer player, double seconds)
    {
        for (var time = 0.0; time < seconds; time += Frame)
            player.Client.Step(Frame);
    }

    /// <summary>Waits for a condition, and closes all error popups that appear until then.</summary>
    private static bool IsSoon(TestPlayer player, Func<bool> condition, bool goesBack = false)
    {
        for (var second = 0; second < SecondsToWait && !condition(); second++)
        {
            if (goesBack || FindErrorButtons(player).Count > 0)
                player.Press(goesBack ? Key.Escape : Key.Enter);

            Run(player, 1);
        }

        return condition();
    }

    /// <summary>Presses the selected button or any other one.</summary>
    private static void PressAny(TestPlayer player, Random random)
    {
        var buttons = FindButtons(player);
        var selected = buttons.Find(button => button.IsSelected);
        if (buttons.Count > 0)
            player.Client.Run((selected is not null && random.Next(2) == 0 ? selected : buttons[random.Next(buttons.Count)]).Use);
    }

    /// <summary>
    /// Returns all buttons that the pointer can reach, except those that leave the game. While an error is shown, only its
    /// buttons count.
    /// </summary>
    private static List<Button> FindButtons(TestPlayer player)
    {
        if (FindErrorButtons(player) is { Count: > 0 } answers)
            return answers;

        var buttons = new List<Button>();
        foreach (var place in player.Client.Scenes.Loaded.SelectMany(scene => scene.Objects))
            place.CollectInChildren(buttons);

        var home = player.Find<LobbyView>();
        buttons.RemoveAll(button => !button.Reacts || button == home?.PlayButton || button == home?.SettingsButton || button == home?.PrivateMatchButton);
        return buttons;
    }

    private static List<Button> FindErrorButtons(TestPlayer player)
    {
        var buttons = new List<Button>();
        player.Client.Run(() => ErrorPopupManagerProvider.Instance!.Object).CollectInChildren(buttons);
        buttons.RemoveAll(static button => !button.Reacts);
        return buttons;
    }

    private string[] FindDifferences(World client)
    {
        var known = new Dictionary<string, int>();
        foreach (var item in client.Run(() => ServiceLocator.Resolve<IInventoryRepository>().Inventory.Value))
        {
            // All players have these blueprints, so the backend doesn't send them.
            if (!Levels.Contains(item.ItemData!.Id) && item.ItemData.ItemCollection.CollectionType != CollectionType.OffChainBlueprint)
                known[OnlineInventory.Name(item.HostId, item.InventoryItemId!.Id)] = item.Quantity;
        }

        var expected = backend.Inventory!.Count();
        return [.. expected.Keys.Union(known.Keys)
            .Where(item => known.GetValueOrDefault(item) != expected.GetValueOrDefault(item))
            .Select(item => $"{item}: {known.GetValueOrDefault(item)}, and {expected.GetValueOrDefault(item)} at the backend")];
    }

    /// <summary>Starts the client of a player whose sign-in is still valid.</summary>
    private TestPlayer StartClient(IWebService web)
    {
        var client = matches.AddClient(new() { Content = OnlineBackend.Content, Scenes = ClientScenes.All, OpenPage = static _ => { } }, hero: null, () =>
        {
            backend.Inventory = new();
            ServiceLocator.Register(web);
            ServiceLocator.Register(new ConnectionOptions());
            World.Current.Secrets.Set(AccessTokenModel.AccessTokenKey, """{"access_token":"ann","exp":4000000000,"wallet_address":"0xann"}""");
        });
        return new(matches, client);
    }
}
