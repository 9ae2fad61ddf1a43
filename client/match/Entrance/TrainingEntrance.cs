using Borvane.Client.Flow.State;
using Borvane.Client.Heroes;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Assets;

namespace Borvane.Client.Match.Entrance;

/// <summary>Runs the server of the training scene in this process and connects the player to it.</summary>
public sealed class TrainingEntrance : Component
{
    protected override void Started()
    {
        ServiceLocator.Resolve<PlayModeModel>().PlayMode = PlayMode.ClientServer;
        ServiceLocator.Register(ConnectionOptions.Read().Worsen(TransportSet.WithinProcess()));
        ServiceLocator.Register<IClientStateMachine>(new MatchPhase());
        ServiceLocator.Resolve<MatchSessionModel>().PlayerId.Value = $"{Guid.NewGuid()}";
        StarterLoadOut.Choose(World.Assets.All<CharacterItemData>().First(hero => hero.ItemCollection.CollectionType == CollectionType.StarterHero));

        var network = World.Place(MatchNetwork.Make());
        network.Add(new LobbySeats());
        var port = ServiceLocator.Resolve<MatchServerPortUtility>().GetMatchServerPort();
        NetworkManager.Instance!.Server.Start(port);
        MatchMakingSystem.SetAddress("training", port, isSecure: false);
        ServiceLocator.Resolve<ISceneService>().LoadGlobalSceneObservable(MatchScenes.Gym, ReplaceScenes.Online)
            .Listen(network.Get<NetworkManager>()!, _ => network.Add(new NetworkingAutoStart()));
    }
}
