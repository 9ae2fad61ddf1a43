using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Heroes;

/// <summary>The perks that a hero of each class begins with.</summary>
public sealed class StarterPerks : DataAsset
{
    public Dictionary<HeroClass, AbilityItemData[]> Perks = [];
}
