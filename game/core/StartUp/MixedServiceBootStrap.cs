using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Items;
using Borvane.Game.Match;

namespace Borvane.Game.Core;

/// <summary>Registers the services that client and match server both need before the first scene.</summary>
public static class MixedServiceBootStrap
{
    /// <summary>Called once per world. A match server sets its play mode right after it.</summary>
    public static void Init()
    {
        ServiceLocator.Register(new MatchServerPortUtility());
        if (!ServiceLocator.Exists<ISceneService>())
            ServiceLocator.Register<ISceneService>(new SceneService());

        ServiceLocator.Register(ProfileLoader.GetProfile());
        ServiceLocator.Register(new PlayModeModel());
        ServiceLocator.Register(new MatchMakingModel());
        ServiceLocator.Register(new ServerSdkManager());
        var matchSession = new MatchSessionModel();
        ServiceLocator.Register(matchSession);
        ServiceLocator.Register(new QuestSessionModel());

        var time = new TimeService(matchSession.MatchState.Select(state => state == ServerMatchState.InGame));
        ServiceLocator.Register<ITimeService>(time);
        ServiceLocator.Register<IGameplayTimeService>(time);

        ServiceLocator.Register(new InstancesManager<AircraftEntity>());
        ServiceLocator.Register(new InstancesManager<BotBehaviour>());
        ServiceLocator.Register(new InstancesManager<Collectible>());
        ServiceLocator.Register(new InstancesManager<PlayerEntity>());
    }

    /// <summary>Resets the models of a match for the next one.</summary>
    public static void Reset()
    {
        ServiceLocator.Resolve<MatchMakingModel>().Reset();
        ServiceLocator.Resolve<MatchSessionModel>().Reset();
        ServiceLocator.Resolve<QuestSessionModel>().Reset();
    }
}
