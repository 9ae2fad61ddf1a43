using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Matchmaking;
using Borvane.Protocol.PlayerData;
using Google.Protobuf;
using PlayerProfile;

namespace Borvane.Tests.Game;

public sealed class NameTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Seed = 1 });

    public void Dispose() => world.Dispose();

    [Fact]
    public void Bots_have_different_names_until_all_names_are_used() => world.Run(() =>
    {
        world.Place(new SceneObject("names")).Add(new NameRepository { PlayerNames = "Ann\r\nBo\n", BotNames = "Rusty\nClank" });
        var names = NameRepository.Instance!;

        Assert.True(names.PopRandomBotName(out var first));
        Assert.True(names.PopRandomBotName(out var second));
        Assert.Equal(["Clank", "Rusty"], new[] { first, second }.Order());
        Assert.False(names.PopRandomBotName(out _));
        names.ReturnBotName(first!);
        Assert.True(names.PopRandomBotName(out var third));
        Assert.Equal(first, third);
        Assert.Equal("", names.GetRandomBotName());
        Assert.Equal(["", "Ann", "Bo"], Enumerable.Range(0, 100).Select(_ => names.GetRandomPlayerName()).Distinct().Order());
    });

    [Fact]
    public void A_player_without_a_stored_name_is_a_guest() => world.Run(() =>
    {
        Assert.Equal("Guest", new Profile().PlayerName);
        world.Place(new SceneObject("names")).Add(new NameRepository());

        var guest = new Profile(new ProfileData { Tag = 7 });

        Assert.Matches("^Guest[1-9][0-9]{0,4}$", guest.PlayerName);
        Assert.Equal((false, 7u, DateTime.UnixEpoch), (guest.HasProfile, guest.Tag, guest.LastUpdated));
        var ann = new Profile(new ProfileData { PlayerName = "Ann" });
        Assert.Equal(("Ann", true), (ann.PlayerName, ann.HasProfile));
    });

    public static TheoryData<string, string> Names => new()
    {
        { "Ann-Zoë 李", "Ann-Zoë 李" },
        { new string('a', 20_000), new string('a', 24) },
        { $"{new string('a', 23)}🦊", new string('a', 23) },
        { $"{new string('a', 23)}h\u0301", new string('a', 23) },
        { "Ann\r\nBo has won\u2028", "AnnBo has won" },
        { $"a{new string('\u0301', 100)}", "Guest" },
        { "\u202Enna\u200B", "nna" },
        { " \u200B\u3000", "Guest" },
        { "\u3164\u2800\uFE0F", "Guest" },
        { "\uE000Ann", "Ann" },
        { "🔥Ann👩‍👧👍🏽 ©", "Ann ©" },
        { "A\u0338n\u0328\u035Dn", "Ann" },
        { "מֹשֶׁה مُحَمَّد", "מֹשֶׁה مُحَمَّد" },
        { "S\u0327ahin Андреи\u0306", "Şahin Андрей" },
        { "Vie\u0323\u0302t \u1112\u1161\u11ABか\u3099", "Việt 한が" },
        { "山田　太郎", "山田 太郎" },
        { " \u0301\u0301´", "Guest" },
        { "Ann\uD83E\uFFFE\uDD8A", "Ann" },
        { "さくら 김민준 สมชาย", "さくら 김민준" },
    };

    [Theory]
    [MemberData(nameof(Names))]
    public void Names_from_any_source_are_cut_to_fit_on_the_screen(string name, string shown) => world.Run(() =>
    {
        var seat = MatchMakingModel.Read(new() { PlayerId = "1", PlayerData = new PlayerLoadOutData { PlayerName = name }.ToByteString().ToBase64() });

        Assert.Equal((shown, shown), (seat!.LoadOut!.PlayerName, new Profile(new ProfileData { PlayerName = name }).PlayerName));
    });
}
