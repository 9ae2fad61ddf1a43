using Borvane.Client.Progression;
using Borvane.Client.Services;
using Borvane.Protocol.PlayerData;
using Google.Protobuf;

namespace Borvane.Tests.Client.Services;

public sealed class PlayerProgressTests : IDisposable
{
    private readonly Account account = new(isOffline: false);

    public void Dispose() => account.Dispose();

    [Fact]
    public void The_player_s_progress_is_loaded_at_the_next_start()
    {
        account.World.Run(() =>
        {
            account.Progress.SetFtueData(0x80000001);
            account.Progress.SetItemViewed("seen", "a");
            account.Progress.SetItemRemoved("seen", "a");
            account.Progress.SetItemViewed("seen", "b");
            account.Progress.SetCurrentActiveSeasonEndTime(77);
            account.Progress.SetPreviousSeasonExpired();
        });
        var next = account.World.Run(() => new PlayerSessionModel());
        Assert.Equal(0x80000001, next.GetFtueData());
        Assert.Equal((false, true), (next.GetItemViewed("seen", "a"), next.GetItemViewed("seen", "b")));
        Assert.True(next.HasPreviousSeasonExpired());
        Assert.True(next.TryGetCurrentActiveSeasonEndTime(out var end) && end == 77);
    }

    [Fact]
    public void Unreadable_progress_is_moved_to_a_backup()
    {
        account.World.Settings.Set(SaveService.PLAYER_PROGRESS_KEY, "no base64!");
        var fresh = account.World.Run(() => new PlayerSessionModel());
        Assert.Equal(0, fresh.GetFtueVersion());
        Assert.Equal("no base64!", account.World.Settings.Get(SaveService.DamagedProgressKey, ""));
        Assert.NotEqual("no base64!", account.World.Settings.Get(SaveService.PLAYER_PROGRESS_KEY, ""));
    }

    [Fact]
    public void Equipment_saved_by_older_versions_is_loaded()
    {
        var older = new PlayerProgress { AnyStats = new() };
        var worn = new CharacterEquippedGadget { EquippedGadget = new() { StringMap = { ["hero/1"] = "gadget/2" } } };
        older.SetStat(PlayerProgressConstants.EQUIPPED_GADGETS, worn);
        account.World.Settings.Set(SaveService.PLAYER_PROGRESS_KEY, Convert.ToBase64String(older.ToByteArray()));
        var next = account.World.Run(() => new PlayerSessionModel());
        Assert.Equal(["gadget/2"], next.GetCharacterEquipment("hero/1")!.Gadgets);

        account.World.Run(() => next.UpdateCharacterEquippedPerks("hero/3", true));
        Assert.Equal(["hero/1", "hero/3"], next.GetAllCharactersEquipment()!.Entries.Keys.Order());
    }
}
