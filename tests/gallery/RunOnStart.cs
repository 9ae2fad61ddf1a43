using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>Runs an action once its screen is started.</summary>
internal sealed class RunOnStart(Action begin) : Component
{
    protected override void Started() => begin();
}
