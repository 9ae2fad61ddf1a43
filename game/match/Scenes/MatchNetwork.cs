using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Builds the object that connects a program to one match. The next match gets a new one.</summary>
public static class MatchNetwork
{
    /// <summary>Everything that can be spawned over the network. Packets refer to a template by its index in this list.</summary>
    public static IReadOnlyList<Template> Templates { get; } = [MatchMakingSystem.Template, MatchMakingPlayerEntity.Template, .. MatchObjects.Templates];

    /// <summary>Builds the object. It outlives its scene, so the code that ends the match has to destroy it.</summary>
    public static SceneObject Make()
    {
        var playMode = ServiceLocator.Resolve<PlayModeModel>().PlayMode;
        var authenticator = new PasswordAuthenticator(allowHostAuthentication: playMode == PlayMode.ClientServer);
        var network = new SceneObject("network") { OutlivesScene = true };
        network.Add(new NetworkManager
        {
            Authenticator = authenticator,
            Templates = Templates,
            // A program that needs special transports has registered them.
            Transports = ServiceLocator.TryResolve<TransportSet>(out var transports) ? transports : new TransportSet(),
            ContentSeed = NameContent(),
        });
        network.Add(authenticator);
        network.Add(new BorvaneSceneProcessor());
        network.Add(new InitializeTimeManager());
        if (playMode != PlayMode.ServerOnly)
            network.Add(new TransportSelector());

        return network;
    }

    /// <summary>
    /// A hash of the names of everything else that packets refer to by index or by name. Server and client must have the same.
    /// </summary>
    private static uint NameContent()
    {
        var registry = AbilitySerializers.Registry;
        IEnumerable<IReadOnlyList<DataAsset>> lists =
            [registry.Attributes, registry.GameplayTags, registry.GameplayEffects, registry.Abilities, registry.NetworkedObjects];
        return lists
            .SelectMany(list => list.Select(asset => asset.AssetName).Append("-"))
            .Concat(AbilitySpecTypeRepository.Names)
            .Append(MatchScenes.Map)
            .Aggregate(StableHash.Seed, (hash, name) => StableHash.Of(name + "\n", hash));
    }
}
