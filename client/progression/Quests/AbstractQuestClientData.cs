using System.Globalization;
using Borvane.Client.Match.Texts;
using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>The text of a quest. Its requirement and rewards are those of the quest that it describes.</summary>
public abstract class AbstractQuestClientData : DataAsset
{
    /// <summary>The term of its description, with the placeholders {0}, {1} and {2}.</summary>
    [Stored]
    private string questLocalizationKey = "";

    public string QuestLocalizationKey => questLocalizationKey;

    public QuestId QuestId => Described.QuestId;

    public float Progress => Described.Progress;

    public IReadOnlyList<ItemQuantity> Rewards => Described.Rewards;

    public int SeasonCurrencyQty => Described.SeasonCurrencyQty;

    protected abstract AbstractQuestScriptableObject Described { get; }

    /// <summary>The description in the current language.</summary>
    public abstract string GetQuestText();

    protected string Fill(params object[] values) =>
        string.Format(CultureInfo.CurrentCulture, World.Current.Translations[questLocalizationKey], values);

    /// <summary>The ability's name if the quest is about exactly one, and it has a name.</summary>
    protected static string? NameOf(IReadOnlyList<AbilityId> abilities) =>
        abilities is [var ability]
        && ServiceLocator.TryResolve<IAbilityUiRepository>(out var names)
        && names.TryGetValue(ability.Id, out var data)
            ? World.Current.Translations[data.NameLocalizationKey]
            : null;
}

/// <inheritdoc/>
public abstract class QuestClientData<TQuest> : AbstractQuestClientData
    where TQuest : AbstractQuestScriptableObject
{
    [Stored]
    private TQuest id = null!;

    protected TQuest Quest => id;

    protected override AbstractQuestScriptableObject Described => id;
}
