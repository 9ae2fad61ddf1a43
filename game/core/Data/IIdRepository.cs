namespace Borvane.Game.Core;

/// <summary>Marks a repository that owns a kind of id.</summary>
public interface IIdRepository;

/// <summary>An asset that is identified by a typed id.</summary>
public interface IAssetIdProvider<T, TR>
    where T : AbstractId<TR>
    where TR : IIdRepository
{
    string Id { get; }

    T IdAsset { get; }
}

/// <summary>An asset that can be converted to a message for the backend.</summary>
public interface IProtoConvertible<out T>
{
    /// <summary>A new message that describes the asset.</summary>
    T Convert();
}
