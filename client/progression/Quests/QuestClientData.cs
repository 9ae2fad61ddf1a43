using Borvane.Game.Core;

namespace Borvane.Client.Progression;

public sealed class QuestCollectCollectibleClientData : QuestClientData<QuestCollectCollectible>
{
    public override string GetQuestText() => Fill(Progress);
}

public sealed class QuestHeroAbilityExecutionClientData : QuestClientData<QuestHeroAbilityExecution>
{
    public override string GetQuestText() => Fill(Progress);
}

public sealed class QuestKillWithAbilityClientData : QuestClientData<QuestKillWithAbility>
{
    public override string GetQuestText() => Fill(Progress);
}

public sealed class QuestCollectCollectiblePerMatchClientData : QuestClientData<QuestCollectCollectiblePerMatch>
{
    public override string GetQuestText() => Fill(Quest.CollectAmount, Progress);
}

public sealed class QuestCollectDifferentCollectiblePerMatchClientData : QuestClientData<QuestCollectDifferentCollectiblePerMatch>
{
    public override string GetQuestText() => Fill(Quest.CollectAmount, Progress);
}

public sealed class QuestHealthRecoveredPerMatchClientData : QuestClientData<QuestHealthRecoveredPerMatch>
{
    public override string GetQuestText() => Fill(Quest.HealAmount, Progress);
}

public sealed class QuestKillWithAbilityPerMatchClientData : QuestClientData<QuestKillWithAbilityPerMatch>
{
    public override string GetQuestText() => Fill(Quest.KillCount, Progress);
}

public sealed class QuestDamageDealtPerMatchClientData : QuestClientData<QuestDamageDealtPerMatch>
{
    public override string GetQuestText() =>
        NameOf(Quest.Abilities) is { } name ? Fill(Quest.DamageAmount, name, Progress) : Fill(Quest.DamageAmount, Progress);
}

public sealed class QuestDamageWithAbilityClientData : QuestClientData<QuestDamageWithAbility>
{
    public override string GetQuestText() => Fill(Progress, NameOf(Quest.Abilities) ?? "");
}

public sealed class QuestPlayedMatchClientData : QuestClientData<QuestPlayedMatch>
{
    public override string GetQuestText() =>
        QuestLocalizationKey.Length == 0 ? "" : Quest.Rank != 0 ? Fill(Progress, Quest.Rank) : Fill(Progress);
}

public sealed class QuestRankedMatchClientData : QuestClientData<QuestRankedMatch>
{
    public override string GetQuestText() => QuestLocalizationKey.Length == 0 ? "" : Fill(Quest.Rank);
}
