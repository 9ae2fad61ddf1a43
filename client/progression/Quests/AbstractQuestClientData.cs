using System.Globalization;
using Borvane.Client.Match.Texts;
using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Client.Progression;

/// <summary>How a quest reads on the screen.</summary>
public abstract class AbstractQuestClientData : DataAsset
{
    [Stored]
    private QuestId questId = null!;

    /// <summary>The term of its description, which {0}, {1} and {2} fill.</summary>
    [Stored]
    private string questLocalizationKey = "";

    [Stored]
    private float progress;

    [Stored]
    private ItemQuantity[] rewards = [];

    [Stored]
    private int seasonCurrencyQty;

    public QuestId QuestId => questId;

    public string QuestLocalizationKey => questLocalizationKey;

    public float Progress => progress;

    public IReadOnlyList<ItemQuantity> Rewards => rewards;

    public int SeasonCurrencyQty => seasonCurrencyQty;

    /// <summary>The description in the present language.</summary>
    public abstract string GetQuestText();

    protected string Fill(params object[] values) =>
        string.Format(CultureInfo.CurrentCulture, World.Current.Translations[questLocalizationKey], values);

    /// <summary>The ability's name if the quest is about exactly one, and it has a name.</summary>
    protected static string? NameOf(AbilityId[] abilities) =>
        abilities is [var ability]
        && ServiceLocator.TryResolve<IAbilityUiRepository>(out var names)
        && names.TryGetValue(ability.Id, out var data)
            ? World.Current.Translations[data.NameLocalizationKey]
            : null;
}
