using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>Asks when its screen is opened.</summary>
internal sealed class Asking(Func<IObservable<bool>> ask) : Component
{
    protected override void Started() => ask().Listen(this, answer => Log.Info($"Answered: {answer}"));
}
