using System.Reactive.Linq;
using System.Text;
using Borvane.Client.Flow;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Authentication;
using Borvane.Protocol.Inventory;
using Borvane.Protocol.Platform.Inventory;
using Borvane.Protocol.PlayerData;
using Borvane.Protocol.Progression;
using Borvane.Protocol.Quests;
using Google.Protobuf;
using Web;
using WQZ;
using Status = Borvane.Protocol.Authentication.AuthResponse.Types.Status;

namespace Borvane.Tests;

/// <summary>
/// Simulates all online services of the game: the platform's website, accounts, inventories, and matchmaking for one server.
/// </summary>
public sealed class OnlineBackend : IWebService, IDisposable
{
    private const string LoginAnswer = "access_token={0}&exp=4000000000&jti=1&player_id={0}&scope=s&token_type=t&wallet_address=0x{0}";
    private const string Profile = """
        {
          "MetaServer": { "Hostname": "backend.example", "Port": 443, "IsSecure": true },
          "MatchServer": { "Hostname": "nowhere.example", "Port": 1 },
          "Nexaport": { "Hostname": "nexaport.example", "Port": 443, "IsSecure": true },
          "ClockAddress": "",
          "MarqvaleEndpointSuffix": { "Suffix": ["gadgets", "blueprints", "parts", "crates", "heroes"] }
        }
        """;

    /// <summary>The game's own content, with a profile that names this backend.</summary>
    private static readonly Lazy<AssetCatalogue> OnlineContent = new(() => new AssetCatalogue(
        new AssetTypes([typeof(DataAsset).Assembly, typeof(ServiceLocator).Assembly, typeof(GameAssets).Assembly, typeof(ClientScenes).Assembly]),
        [
            .. ContentFile.In(ContentFile.FindFolder()).Where(file => file.Path != "texts/Profile/profile.txt"),
            new("texts/Profile/profile.txt", () => "online"u8.ToArray()),
            new("texts/Profile/online.json", () => Encoding.UTF8.GetBytes(Profile)),
        ]));

    private readonly Backend reports = new();
    private readonly HttpClient browser = new();
    private readonly Dictionary<string, OnlineAccount> accounts = [];

    /// <summary>The result of every login.</summary>
    public Status Login { get; set; }

    /// <summary>The items that each player's hero has already equipped.</summary>
    public List<string> EquippedItems { get; } = [];

    /// <summary>Unclaimed rewards of the last season.</summary>
    public List<string> UnclaimedRewards { get; } = [];

    /// <summary>Whether claiming the <see cref="UnclaimedRewards"/> fails.</summary>
    public bool RefusesClaims { get; set; }

    public double SecondsToAnswer { get; set; } = 0.05;

    /// <summary>The inventory of the player, for tests that need one. Otherwise all players have the same few items.</summary>
    public OnlineInventory? Inventory { get; set; }

    /// <summary>Whether the backend is offline, so that all requests fail.</summary>
    public bool IsDown
    {
        get => Matchmaking.IsDown;
        set => Matchmaking.IsDown = value;
    }

    /// <summary>The pages that the game has opened in the browser.</summary>
    public List<Uri> Pages { get; } = [];

    internal ScriptedMatchmaking Matchmaking { get; } = new();

    public static AssetCatalogue Content => OnlineContent.Value;

    /// <summary>Registers the services through which a match server gets its matches from this backend.</summary>
    public void RegisterServices()
    {
        ServiceLocator.Register(reports.Profile);
        ServiceLocator.Register<IGameLiftServer>(Matchmaking.Hosting);
    }

    /// <summary>Ends the sessions of all players, who then have to sign in again.</summary>
    public void EndSessions() => accounts.Clear();

    /// <summary>
    /// Simulates the browser. On the sign-in page the player signs in at once, and the page redirects back to the game.
    /// </summary>
    public void Open(string player, string loginLink, string address)
    {
        var page = new Uri(address);
        Pages.Add(page);
        if (page.Segments is not [.., "external-login/", _, var token])
            return;

        var link = $"{loginLink}?login_token={token}&{string.Format(null, LoginAnswer, player)}";
        using var response = browser.Send(new HttpRequestMessage(HttpMethod.Get, link));
    }

    public IWebChannel Connect(string address) => new MatchmakingConnection(Matchmaking, accounts.Values);

    public IObservable<string> GetAsObservable(string url, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Reply(url, [], requestHeaders).Select(Encoding.UTF8.GetString);

    public IObservable<byte[]> GetBytesAsObservable(
        string url, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Reply(url, [], requestHeaders);

    public IObservable<string> PostAsObservable(
        string url, string requestBody, string contentType, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Reply(url, Encoding.UTF8.GetBytes(requestBody), requestHeaders).Select(Encoding.UTF8.GetString);

    public IObservable<byte[]> PostBytesAsObservable(
        string url, byte[] requestBody, IReadOnlyDictionary<string, string>? requestHeaders = null, IProgress<float>? progress = null) =>
        Reply(url, requestBody, requestHeaders);

    public void Dispose()
    {
        reports.Dispose();
        browser.Dispose();
    }

    private static WebRequestException Refuse(int status) => new($"{status}", new(status, [], new Dictionary<string, string>()));

    /// <summary>Sends a response after a short delay, like a real network.</summary>
    private IObservable<byte[]> Reply(string url, byte[] body, IReadOnlyDictionary<string, string>? headers) => World.Current.After(SecondsToAnswer).Select(_ =>
    {
        if (IsDown)
            throw new WebRequestException("No response.");

        var path = new Uri(url).AbsolutePath;
        return path switch
        {
            "/api/v1/regions" => "local"u8.ToArray(),
            "/api/v1/ping" => [],
            "/api/v1/auth/login" => LogIn(AuthRequest.Parser.ParseFrom(body)).ToByteArray(),
            "/api/v1/player/profile" => new ProfileData { PlayerName = new Uri(url).Query.Split("0x")[^1] }.ToByteArray(),
            _ when accounts.ContainsKey(headers?.GetValueOrDefault("Authorization") ?? "") => (Inventory?.Serve(path, body) ?? Serve(path))?.ToByteArray() ?? [],
            _ => throw Refuse(401),
        };
    });

    private AuthResponse LogIn(AuthRequest request)
    {
        if (Login != Status.Success)
            return new() { Status = Login };

        var player = request.JwtAccessToken.AccessToken;
        var account = new OnlineAccount(player, Key: $"key of {player}", Session: $"{Guid.NewGuid()}");
        accounts[account.Key] = account;
        return new() { SessionId = account.Session, Authorization = new() { PlayerId = player, AuthorizationId = account.Key } };
    }

    /// <summary>
    /// Returns the response for a path. All players own one hero and a grenade. Unknown paths get an empty response.
    /// </summary>
    private IMessage? Serve(string path) => path switch
    {
        "/api/v1/player/flags" => new FeatureFlags { Flags = { "PrivateMatchCreate" } },
        "/api/v1/inventory/get-full" => new InventoryResponse
        {
            PlayerInventory = new() { Assets = { Own("id_item_hero_bao"), Own("grenade_default"), Own("currency_account_level") } },
        },
        "/api/v1/inventory/get-full-equipment" => new GetFullEquipmentResponse { AllPlayerEquipment = new() { EquippedItems = { EquippedItems.Select(Equip) } } },
        "/api/v1/playerprogression/progress" => new PlayerProgressionResponse { Level = 1 },
        "/api/v1/season-pass/config" => new SeasonPassConfigResponse { SeasonPassId = "id_season_01", Config = new() },
        "/api/v1/quest/get_daily" => new GetDailyQuestResponse { ProgressionData = new() },
        "/api/v1/season-pass/progress/id_season_01" => new SeasonPassProgressResponse
        {
            SeasonPassId = "id_season_01",
            SeasonPassLevel = 1,
            EndTime = new() { Seconds = 2000000000 },
            OldPathRewardsToClaim = { UnclaimedRewards.Select(Describe) },
        },
        "/api/v1/season-pass/claim-old-rewards" => ClaimRewards(),
        _ => null,
    };

    private ClaimAllRewardsResponse ClaimRewards()
    {
        if (RefusesClaims)
            throw Refuse(500);

        var reply = new ClaimAllRewardsResponse { RewardItems = { UnclaimedRewards.Select(Own) } };
        UnclaimedRewards.Clear();
        return reply;
    }

    private static BorvaneAssetWithQuantity Describe(string id)
    {
        var item = World.Current.Assets.All<ItemData>().First(each => each.Id == id);
        return new() { Asset = item.ToBorvaneAsset(populateItemData: true, populateAssetPath: true), Quantity = 1 };
    }

    private static PlayerEquippedItem Equip(string item) =>
        new() { EquippedAsset = Own(item), HostAssetId = AssetIdUtils.ToStringId(Own("id_item_hero_bao").AssetId) };

    private static Asset Own(string id)
    {
        var item = World.Current.Assets.All<ItemData>().First(item => item.Id == id || item.AssetName == id);
        return item.GenerateEmbeddedAsset(1).ToInventoryItem(item).ToAsset();
    }
}

/// <summary>A player who has signed in.</summary>
/// <param name="Key">Authorizes the player's requests.</param>
/// <param name="Session">Authenticates the player to match servers.</param>
public sealed record OnlineAccount(string Player, string Key, string Session);
