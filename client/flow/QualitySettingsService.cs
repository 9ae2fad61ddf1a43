using Borvane.Client.Ui;

namespace Borvane.Client.Flow;

/// <summary>How fine pictures are, from an old laptop to all that there is.</summary>
public enum QualityLevel
{
    Low = 0,
    Medium = 1,
    High = 2,
    Ultra = 3,
}

/// <summary>Keeps how fine pictures are, also for the next start.</summary>
public sealed class QualitySettingsService : Singleton<QualitySettingsService>
{
    public const string QUALITY_SETTINGS_STORE_KEY = "QualitySettingsKey";

    private readonly ReactiveProperty<QualityLevel> currentQualityLevel = new();

    public IReadOnlyReactiveProperty<QualityLevel> CurrentQualityLevel => currentQualityLevel;

    /// <summary>The term of a level's name.</summary>
    public static string NameOf(QualityLevel level) => level switch
    {
        QualityLevel.Low => ScriptTerms.ui_settings_quality_low,
        QualityLevel.Medium => ScriptTerms.ui_settings_quality_medium,
        QualityLevel.High => ScriptTerms.ui_settings_quality_high,
        _ => ScriptTerms.ui_settings_quality_ultra,
    };

    public void SetQualityLevel(QualityLevel level)
    {
        if (!Enum.IsDefined(level) || level == currentQualityLevel.Value)
            return;

        Apply(level);
        World.Settings.Set(QUALITY_SETTINGS_STORE_KEY, (int)level);
        World.Settings.Save();
    }

    protected override void Init()
    {
        Apply((QualityLevel)Math.Clamp(World.Settings.GetInt(QUALITY_SETTINGS_STORE_KEY, World.View.Quality), 0, (int)QualityLevel.Ultra));
        ServiceLocator.Register(this);
    }

    protected override void Destroyed()
    {
        if (HasInstance && Instance == this)
            ServiceLocator.Unregister(this);

        base.Destroyed();
    }

    private void Apply(QualityLevel level)
    {
        World.View.Quality = (int)level;
        currentQualityLevel.Value = level;
    }
}
