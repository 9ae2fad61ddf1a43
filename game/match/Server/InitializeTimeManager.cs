using Borvane.Game.Core;

namespace Borvane.Game.Match;

/// <summary>Lets the game's clock follow the network's.</summary>
public sealed class InitializeTimeManager : Component
{
    protected override void Started() => ServiceLocator.Resolve<ITimeService>().SetTimeManager(NetworkManager.Instance?.Time);
}
