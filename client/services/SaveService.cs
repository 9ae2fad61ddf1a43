using Borvane.Protocol.PlayerData;
using Google.Protobuf;

namespace Borvane.Client.Services;

/// <summary>What of the player stays on this machine: the chosen hero, and how far he has come.</summary>
public interface ISaveService
{
    void SaveSelectedHeroAssetId(string heroAssetId);

    /// <summary>Empty before the first choice.</summary>
    string GetSelectedHeroAssetId();

    void SavePlayerProgress(PlayerProgress playerProgress);

    /// <summary>None when nothing is stored, or nothing that can be read.</summary>
    PlayerProgress? GetPlayerProgress();
}

/// <inheritdoc cref="ISaveService"/>
public sealed class SaveService : ISaveService
{
    public const string SELECTED_HERO_KEY = "SelectedHero";
    public const string PLAYER_PROGRESS_KEY = "player_progress";

    /// <summary>Where a progress that can't be read is kept, before a new one takes its place.</summary>
    public const string DamagedProgressKey = "player_progress_damaged";

    private readonly StoredSettings settings = World.Current.Settings;

    public static void ResetSelectedCharacter() => World.Current.Settings.Delete(SELECTED_HERO_KEY);

    public void SaveSelectedHeroAssetId(string heroAssetId) => settings.Set(SELECTED_HERO_KEY, heroAssetId);

    public string GetSelectedHeroAssetId() => settings.Get(SELECTED_HERO_KEY, "");

    public void SavePlayerProgress(PlayerProgress playerProgress) =>
        settings.Set(PLAYER_PROGRESS_KEY, Convert.ToBase64String(playerProgress.ToByteArray()));

    public PlayerProgress? GetPlayerProgress()
    {
        if (!settings.Has(PLAYER_PROGRESS_KEY))
            return null;

        var text = settings.Get(PLAYER_PROGRESS_KEY, "");
        try
        {
            var progress = PlayerProgress.Parser.ParseFrom(Convert.FromBase64String(text));
            progress.AnyStats ??= new();
            progress.StringListStats ??= new();
            progress.BoolStats ??= new();
            progress.IntStats ??= new();
            return progress;
        }
        catch (Exception error) when (error is FormatException or InvalidProtocolBufferException)
        {
            settings.Set(DamagedProgressKey, text);
            World.Current.Log.Exception(error, this);
            return null;
        }
    }
}
