using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Match.Texts;

/// <summary>How a class of heroes looks and reads.</summary>
public sealed class HeroClassClient : DataAsset
{
    [Stored]
    private HeroClass heroClass;

    /// <summary>A picture's name.</summary>
    [Stored]
    private string? icon;

    [Stored]
    private string titleLocalizationKey = "";

    [Stored]
    private string descriptionLocalizationKey = "";

    public HeroClass HeroClass => heroClass;

    public string? Icon => icon;

    public string TitleLocalizationKey => titleLocalizationKey;

    public string DescriptionLocalizationKey => descriptionLocalizationKey;
}

public interface IHeroClassClientRepository : IReadOnlyDictionary<HeroClass, HeroClassClient>;

/// <summary>How each class of heroes looks and reads.</summary>
public sealed class HeroClassClientRepository : ScriptableRepository<HeroClass, HeroClassClient>, IHeroClassClientRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(heroClass => heroClass.HeroClass);
}
