using Proto = Borvane.Protocol.Quests;

namespace Borvane.Game.Core;

/// <summary>How many daily quests a player has, how long they stay, and what new ones cost.</summary>
public sealed class QuestsConfig : DataAsset, IProtoConvertible<Proto.QuestsConfig>
{
    /// <summary>Seconds between automatic refreshes.</summary>
    [Stored]
    public int AutoRefreshInterval { get; private set; }

    [Stored]
    public ItemId RefreshCurrencyId { get; private set; } = null!;

    [Stored]
    public int RefreshBaseCost { get; private set; }

    /// <summary>Added to the price by each paid refresh.</summary>
    [Stored]
    public int RefreshCostIncrement { get; private set; }

    [Stored]
    private HeroCountToQuestsConfig[] heroCountConfigs = [];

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
        AutoRefreshInterval = (ulong)AutoRefreshInterval,
        RefreshCurrencyId = RefreshCurrencyId.Id,
        RefreshBaseCost = (uint)RefreshBaseCost,
        RefreshCostIncrement = (uint)RefreshCostIncrement,
        Configs = { heroCountConfigs.Select(row => row.Convert()) },
    };
}

/// <summary>The number of daily quests from a number of heroes on.</summary>
public sealed class HeroCountToQuestsConfig : DataAsset, IProtoConvertible<Proto.HeroCountToQuestsConfig>
{
    [Stored]
    public int HeroCount { get; private set; }

    [Stored]
    public int QuestNum { get; private set; }

    /// <summary>Rows up to this number of heroes are shown as locked slots.</summary>
    [Stored]
    public int PeakToHeroCount { get; private set; }

    public Proto.HeroCountToQuestsConfig Convert() => new() { HeroCount = (uint)HeroCount, QuestNum = (uint)QuestNum };
}
