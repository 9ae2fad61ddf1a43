using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests;

/// <summary>A match between characters that only have attributes and effects.</summary>
public sealed class EffectMatch(AssetCatalogue content, int tickRate = 30, double roundTrip = 0, params Template[] templates)
    : TestMatch(clients: 1, roundTrip, templates: [Bearer, .. templates], prepare: network => Prepare(network, tickRate), content: content)
{
    private static readonly Template Bearer = new("bearer", bearer =>
    {
        var handlers = World.Current.Assets.All<AbstractAttributeEventHandler>().ToArray();
        bearer.Add(new NetworkObject());
        var own = bearer.Add(new EffectBearer());
        var attributes = bearer.Add(new AttributeComponent { AttributeSystemEvents = handlers });
        own.OnServer = bearer.Add(new AbilitySystemCharacter { AttributeComponent = attributes });
        own.Predicted = bearer.Add(new AbilitySystemCharacter
        {
            AttributeComponent = bearer.Add(new PredictedAttributeComponent { AttributeComponent = attributes }),
            IsPredicted = true,
        });
        bearer.Add(new PredictedGameplayEffectComponent { AbilitySystemCharacter = own.OnServer, PredictedAbilitySystemCharacter = own.Predicted });
    });

    /// <summary>Spawns a character on the server, which belongs to a client if one is given.</summary>
    public EffectBearer Spawn(int? client, params AttributeValue[] values) => Server.World.Run(() =>
    {
        var made = Server.Objects.Make(Bearer);
        Server.Objects.Spawn(made, client is { } id ? Server.Server.Clients[id] : null);
        made.Get<AttributeComponent>()!.InitialiseAttributeValues(values);
        return made.Get<EffectBearer>()!;
    });

    private static NetworkManager Prepare(NetworkManager network, int tickRate)
    {
        World.Current.Assets.All<NetworkedScriptableObjects>()[0].Use();
        var paced = new NetworkManager { Templates = network.Templates, Transports = network.Transports, TickRate = tickRate };
        var time = new TimeService(new ReactiveProperty<bool>(true));
        time.SetTimeManager(paced.Time);
        ServiceLocator.Register<IGameplayTimeService>(time);
        return paced;
    }
}
