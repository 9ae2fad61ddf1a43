using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Match.Texts;

/// <summary>The icon and texts of a hero class.</summary>
public sealed class HeroClassClient : DataAsset
{
    [Stored]
    public HeroClass HeroClass { get; private set; }

    /// <summary>The name of a picture.</summary>
    [Stored]
    public string? Icon { get; private set; }

    [Stored]
    public string TitleLocalizationKey { get; private set; } = "";

    [Stored]
    public string DescriptionLocalizationKey { get; private set; } = "";
}

public interface IHeroClassClientRepository : IReadOnlyDictionary<HeroClass, HeroClassClient>;

/// <summary>The icons and texts of all hero classes.</summary>
public sealed class HeroClassClientRepository : ScriptableRepository<HeroClass, HeroClassClient>, IHeroClassClientRepository
{
    protected override void InitDictionary() => dictionary = items.ToDictionary(heroClass => heroClass.HeroClass);
}
