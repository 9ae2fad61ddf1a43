using Proto = Borvane.Protocol.Quests;

namespace Borvane.Game.Core;

/// <summary>How many daily quests a player has, how long they stay, and what new ones cost.</summary>
public sealed class QuestsConfig : DataAsset, IProtoConvertible<Proto.QuestsConfig>
{
    /// <summary>Seconds between two new sets.</summary>
    [Stored]
    private int autoRefreshInterval;

    [Stored]
    private ItemId refreshCurrencyId = null!;

    [Stored]
    private int refreshBaseCost;

    /// <summary>Added to the price by each paid refresh.</summary>
    [Stored]
    private int refreshCostIncrement;

    [Stored]
    private HeroCountToQuestsConfig[] heroCountConfigs = [];

    public int AutoRefreshInterval => autoRefreshInterval;

    public ItemId RefreshCurrencyId => refreshCurrencyId;

    public int RefreshBaseCost => refreshBaseCost;

    public int RefreshCostIncrement => refreshCostIncrement;

    public HeroCountToQuestsConfig[] HeroCountHeroCountConfigs => heroCountConfigs;

    /// <summary>The first row with this number of quests.</summary>
    public HeroCountToQuestsConfig? GetHeroCountConfigFromQuestNum(int questNum) =>
        Array.Find(heroCountConfigs, row => row.QuestNum == questNum);

    /// <summary>The row for this number of heroes.</summary>
    public HeroCountToQuestsConfig GetHeroCountConfig(int heroCount) =>
        heroCountConfigs.Last(row => row.HeroCount <= heroCount);

    /// <summary>The rows beyond this number of heroes that are shown as locked.</summary>
    public List<HeroCountToQuestsConfig> GetPeakingHeroCountConfigs(int currentHeroCount, int peakCount) =>
        [.. heroCountConfigs.Where(row => currentHeroCount < row.HeroCount && row.HeroCount <= peakCount)];

    public Proto.QuestsConfig Convert() => new()
    {
        AutoRefreshInterval = (ulong)autoRefreshInterval,
        RefreshCurrencyId = refreshCurrencyId.Id,
        RefreshBaseCost = (uint)refreshBaseCost,
        RefreshCostIncrement = (uint)refreshCostIncrement,
        Configs = { heroCountConfigs.Select(row => row.Convert()) },
    };
}

/// <summary>From so many heroes on, so many daily quests.</summary>
public sealed class HeroCountToQuestsConfig : DataAsset, IProtoConvertible<Proto.HeroCountToQuestsConfig>
{
    [Stored]
    private int heroCount;

    [Stored]
    private int questNum;

    /// <summary>Rows up to this number of heroes are shown as locked slots.</summary>
    [Stored]
    private int peakToHeroCount;

    public int HeroCount => heroCount;

    public int QuestNum => questNum;

    public int PeakToHeroCount => peakToHeroCount;

    public Proto.HeroCountToQuestsConfig Convert() => new() { HeroCount = (uint)heroCount, QuestNum = (uint)questNum };
}
