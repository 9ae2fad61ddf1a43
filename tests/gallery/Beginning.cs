using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>Does something once its screen has come.</summary>
internal sealed class Beginning(Action begin) : Component
{
    protected override void Started() => begin();
}
