using Borvane.Protocol.PlayerData;
using Google.Protobuf;

namespace Borvane.Client.Services;

/// <summary>Stores the chosen hero and the player's progress on this machine.</summary>
public interface ISaveService
{
    void SaveSelectedHeroAssetId(string heroAssetId);

    /// <summary>Empty before the first choice.</summary>
    string GetSelectedHeroAssetId();

    void SavePlayerProgress(PlayerProgress playerProgress);

    /// <summary>Null if nothing is stored, or if it can't be read.</summary>
    PlayerProgress? GetPlayerProgress();
}

/// <inheritdoc cref="ISaveService"/>
public sealed class SaveService : ISaveService
{
    public const string SELECTED_HERO_KEY = "SelectedHero";
    public const string PLAYER_PROGRESS_KEY = "player_progress";

    /// <summary>The key under which a progress that can't be read is kept when a new one replaces it.</summary>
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
