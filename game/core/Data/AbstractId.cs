namespace Borvane.Game.Core;

/// <summary>An identifier as an asset of its own: edited in one place, named by everything that means the same thing.</summary>
public abstract class AbstractId<T> : DataAsset
    where T : IIdRepository
{
    [Stored]
    private string id = "";

    [Stored]
    private ulong integerId;

    /// <summary>The text that travels in messages and keys the repository.</summary>
    public string Id => id;

    public ulong IntegerId => integerId;

    public override bool Equals(object? other) =>
        other is AbstractId<T> same && same.GetType() == GetType() && same.id == id && same.integerId == integerId;

    public override int GetHashCode() => HashCode.Combine(id, integerId);
}

/// <summary>Names an item of the catalogue.</summary>
public sealed class ItemId : AbstractId<ItemRepository>;

/// <summary>Names a quest.</summary>
public sealed class QuestId : AbstractId<QuestRepository>;

/// <summary>Names a season.</summary>
public sealed class SeasonPassId : AbstractId<SeasonPassRepository>;

/// <summary>Names a row of rewards.</summary>
public sealed class PathRewardsId : AbstractId<PathRewardsRepository>;

/// <summary>Names a hero's character.</summary>
public sealed class CharacterId : DataAsset
{
    [Stored]
    private string id = "";

    public string Id => id;
}
