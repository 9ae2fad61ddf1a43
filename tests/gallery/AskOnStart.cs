using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>Asks a question when its screen is opened, and logs the answer.</summary>
internal sealed class AskOnStart(Func<IObservable<bool>> ask) : Component
{
    protected override void Started() => ask().Listen(this, answer => Log.Info($"Answered: {answer}"));
}
