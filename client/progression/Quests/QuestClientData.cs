using Borvane.Game.Abilities;

namespace Borvane.Client.Progression;

public sealed class QuestCollectCollectibleClientData : AbstractQuestClientData
{
    public override string GetQuestText() => Fill(Progress);
}

public sealed class QuestHeroAbilityExecutionClientData : AbstractQuestClientData
{
    public override string GetQuestText() => Fill(Progress);
}

public sealed class QuestKillWithAbilityClientData : AbstractQuestClientData
{
    public override string GetQuestText() => Fill(Progress);
}

public sealed class QuestCollectCollectiblePerMatchClientData : AbstractQuestClientData
{
    [Stored]
    private int collectAmount;

    public override string GetQuestText() => Fill(collectAmount, Progress);
}

public sealed class QuestCollectDifferentCollectiblePerMatchClientData : AbstractQuestClientData
{
    [Stored]
    private int collectAmount;

    public override string GetQuestText() => Fill(collectAmount, Progress);
}

public sealed class QuestHealthRecoveredPerMatchClientData : AbstractQuestClientData
{
    [Stored]
    private float healAmount;

    public override string GetQuestText() => Fill(healAmount, Progress);
}

public sealed class QuestKillWithAbilityPerMatchClientData : AbstractQuestClientData
{
    [Stored]
    private int killCount;

    public override string GetQuestText() => Fill(killCount, Progress);
}

public sealed class QuestDamageDealtPerMatchClientData : AbstractQuestClientData
{
    [Stored]
    private float damageAmount;

    [Stored]
    private AbilityId[] abilities = [];

    public override string GetQuestText() =>
        NameOf(abilities) is { } name ? Fill(damageAmount, name, Progress) : Fill(damageAmount, Progress);
}

public sealed class QuestDamageWithAbilityClientData : AbstractQuestClientData
{
    [Stored]
    private AbilityId[] abilities = [];

    public override string GetQuestText() => Fill(Progress, NameOf(abilities) ?? "");
}

public sealed class QuestPlayedMatchClientData : AbstractQuestClientData
{
    /// <summary>0 for any.</summary>
    [Stored]
    private int rank;

    public override string GetQuestText()
    {
        if (QuestLocalizationKey.Length == 0)
            return "";

        return rank != 0 ? Fill(Progress, rank) : Fill(Progress);
    }
}

public sealed class QuestRankedMatchClientData : AbstractQuestClientData
{
    [Stored]
    private int rank;

    public override string GetQuestText() => QuestLocalizationKey.Length == 0 ? "" : Fill(rank);
}
