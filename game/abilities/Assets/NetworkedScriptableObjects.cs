namespace Borvane.Game.Abilities;

/// <summary>
/// The registry of assets that match server and clients send to each other. An asset is sent as its index in the list of its
/// kind. Both sides have the same content, so the indices are the same.
/// </summary>
public sealed class NetworkedScriptableObjects : DataAsset
{
    private const string Label = "NetworkedObject";
    private static readonly WorldLocal<NetworkedScriptableObjects?> Current = new(() => null);

    [Stored]
    private List<AttributeScriptableObject> attributes = [];

    [Stored]
    private List<GameplayTag> gameplayTags = [];

    [Stored]
    private List<GameplayEffectScriptableObject> gameplayEffects = [];

    [Stored]
    private List<AbstractAbilityScriptableObject> abilities = [];

    [Stored]
    private List<AbstractNetworkedScriptableObject> networkedObjects = [];

    private readonly Dictionary<AttributeScriptableObject, int> attributesId = [];
    private readonly Dictionary<string, AttributeScriptableObject> attributeNameToAssetMap = [];
    private readonly Dictionary<GameplayTag, int> gameplayTagsId = [];
    private readonly Dictionary<GameplayEffectScriptableObject, int> gameplayEffectsId = [];
    private readonly Dictionary<AbstractAbilityScriptableObject, int> abilitiesId = [];
    private readonly Dictionary<string, AbstractAbilityScriptableObject> abilityNameToAssetMap = [];
    private readonly Dictionary<AbstractNetworkedScriptableObject, int> networkedObjectsId = [];

    /// <summary>The loaded registry; null before it is loaded.</summary>
    public static NetworkedScriptableObjects? Instance => Current.Value;

    public IReadOnlyList<AttributeScriptableObject> Attributes => attributes;

    public IReadOnlyList<GameplayTag> GameplayTags => gameplayTags;

    public IReadOnlyList<GameplayEffectScriptableObject> GameplayEffects => gameplayEffects;

    public IReadOnlyList<AbstractAbilityScriptableObject> Abilities => abilities;

    public IReadOnlyList<AbstractNetworkedScriptableObject> NetworkedObjects => networkedObjects;

    /// <summary>Loads the registry. The task fails if the load fails.</summary>
    public static Task TryLoadAsset()
    {
        var loaded = new TaskCompletionSource();
        World.Current.Assets.LoadAll<NetworkedScriptableObjects>(Label, registry => registry.Use()).Completed += load =>
        {
            if (load.Error is { } error)
                loaded.SetException(error);
            else
                loaded.SetResult();
        };
        return loaded.Task;
    }

    /// <summary>Forgets the loaded registry.</summary>
    public static void Init() => Current.Value = null;

    public int FindAttributeId(AttributeScriptableObject attribute) =>
        Find(attributesId, attribute, "attributes");

    public int FindGameplayTagId(GameplayTag gameplayTag) =>
        Find(gameplayTagsId, gameplayTag, "gameplayTags");

    public int FindGameplayEffectsId(GameplayEffectScriptableObject gameplayEffect) =>
        Find(gameplayEffectsId, gameplayEffect, "the gameplayEffects");

    public int FindAbilityId(AbstractAbilityScriptableObject ability) =>
        Find(abilitiesId, ability, "the abilities");

    public int FindNetworkedScriptableObjectId(AbstractNetworkedScriptableObject networkedScriptableObject) =>
        Find(networkedObjectsId, networkedScriptableObject, "the networkedObjects");

    public bool TryGetAttribute(string attributeName, out AttributeScriptableObject? attribute) =>
        attributeNameToAssetMap.TryGetValue(attributeName, out attribute);

    /// <summary>Finds an ability by the text of its <see cref="AbilityId"/>, not by its asset's name.</summary>
    public bool TryGetAbility(string abilityName, out AbstractAbilityScriptableObject? ability) =>
        abilityNameToAssetMap.TryGetValue(abilityName, out ability);

    /// <summary>Makes this registry the one in use.</summary>
    public void Use()
    {
        BuildMaps();
        Current.Value = this;
    }

    private static int Find<T>(Dictionary<T, int> ids, T asset, string list)
        where T : DataAsset =>
        ids.TryGetValue(asset, out var id)
            ? id
            : throw new ArgumentOutOfRangeException($"Have you added {asset.AssetName} to {list} in NetworkedScriptableObject");

    private static void Number<T>(List<T> list, Dictionary<T, int> ids)
        where T : notnull
    {
        ids.Clear();
        for (var i = 0; i < list.Count; i++)
            ids[list[i]] = i;
    }

    private void BuildMaps()
    {
        Number(attributes, attributesId);
        Number(gameplayEffects, gameplayEffectsId);
        Number(gameplayTags, gameplayTagsId);
        Number(abilities, abilitiesId);
        Number(networkedObjects, networkedObjectsId);

        attributeNameToAssetMap.Clear();
        foreach (var attribute in attributes)
            attributeNameToAssetMap[attribute.Name] = attribute;

        abilityNameToAssetMap.Clear();
        foreach (var ability in abilities)
            abilityNameToAssetMap[ability.Id.Id] = ability;
    }
}
