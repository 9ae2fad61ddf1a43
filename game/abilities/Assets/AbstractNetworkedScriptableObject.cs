namespace Borvane.Game.Abilities;

/// <summary>An asset that is sent as its index in the registry's list of networked objects.</summary>
public abstract class AbstractNetworkedScriptableObject : DataAsset;
