namespace Borvane.Game.Abilities;

/// <summary>An asset that travels as its position in the registry's last list.</summary>
public abstract class AbstractNetworkedScriptableObject : DataAsset;
