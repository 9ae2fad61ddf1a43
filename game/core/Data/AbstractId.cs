namespace Borvane.Game.Core;

/// <summary>
/// An identifier that is an asset of its own: it is edited in one place, and everything that means the same thing refers to it.
/// </summary>
public abstract class AbstractId<T> : DataAsset
    where T : IIdRepository
{
    [Stored]
    private string id = "";

    [Stored]
    private ulong integerId;

    /// <summary>The text id, which is sent in messages and is the key in the repository.</summary>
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
