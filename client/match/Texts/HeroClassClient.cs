using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Match.Texts;

/// <summary>How a class of heroes looks and reads.</summary>
public sealed class HeroClassClient : DataAsset
{
    [Stored]
    public HeroClass HeroClass { get; private set; }

    /// <summary>A picture's name.</summary>
    [Stored]
    public string? Icon { get; private set; }

    [Stored]
    public string TitleLocalizationKey { get; private set; } = "";

    [Stored]
    public string DescriptionLocalizationKey { get; private set; } = "";
}

public interface IHeroClassClientRepository : IReadOnlyDictionary<HeroClass, HeroClassClient>;

/// <summary>How each class of heroes looks and reads.</summary>
public sealed class HeroClassClientRepository : ScriptableRepository<HeroClass, HeroClassClient>, IHeroClassClientRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(heroClass => heroClass.HeroClass);
}
