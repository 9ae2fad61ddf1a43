using Borvane.Client.Ui;

namespace Borvane.Client.Flow;

/// <summary>The graphics quality, from what an old laptop can do to everything that there is.</summary>
public enum QualityLevel
{
    Low = 0,
    Medium = 1,
    High = 2,
    Ultra = 3,
}

/// <summary>Keeps the graphics quality, and stores it for the next start.</summary>
public sealed class QualitySettingsService : Singleton<QualitySettingsService>
{
    public const string QUALITY_SETTINGS_STORE_KEY = "QualitySettingsKey";

    private const string ChosenKey = "quality_chosen";

    private static readonly Setting<QualityLevel> Level = new(QUALITY_SETTINGS_STORE_KEY, QualityLevel.Medium);
    private static readonly Setting<bool> IsLevelChosen = new(ChosenKey, false);

    public IReadOnlyReactiveProperty<QualityLevel> CurrentQualityLevel => Level;

    /// <summary>Whether the player has chosen this level, so that it is kept however slow it is.</summary>
    public bool IsChosen => IsLevelChosen.Value;

    /// <summary>The term of a level's name.</summary>
    public static string NameOf(QualityLevel level) => level switch
    {
        QualityLevel.Low => ScriptTerms.ui_settings_quality_low,
        QualityLevel.Medium => ScriptTerms.ui_settings_quality_medium,
        QualityLevel.High => ScriptTerms.ui_settings_quality_high,
        _ => ScriptTerms.ui_settings_quality_ultra,
    };

    /// <summary>Sets a level that the player has chosen.</summary>
    public void SetQualityLevel(QualityLevel level)
    {
        if (!Enum.IsDefined(level) || level == Level.Value)
            return;

        IsLevelChosen.Value = true;
        Level.Value = level;
    }

    /// <summary>Sets a level for a computer that is too slow for the present one, unless the player has chosen that.</summary>
    public void LowerQualityLevel(QualityLevel level)
    {
        if (!IsChosen)
            Level.Value = level;
    }

    protected override void Init()
    {
        // Earlier versions stored a level only once it had been changed.
        if (!World.Settings.Has(ChosenKey))
            IsLevelChosen.Value = World.Settings.Has(QUALITY_SETTINGS_STORE_KEY);

        Level.Listen(this, level => World.View.Quality = (int)level);
        ServiceLocator.Register(this);
    }

    protected override void Destroyed()
    {
        if (IsTheOne)
            ServiceLocator.Unregister(this);

        base.Destroyed();
    }
}
