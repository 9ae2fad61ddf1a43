using Borvane.Engine;
using Borvane.Tests.Gallery;
using WQZ;

namespace Borvane.Tests;

/// <summary>A screen of the gallery with a scripted backend and simulated time.</summary>
public sealed class StagedScreen : IDisposable
{
    private const double Frame = 0.05;

    public StagedScreen(string name)
    {
        GalleryScreens.All.Single(shown => shown.Name == name).Open(World);
        Run(2);
        Web = World.Run(ServiceLocator.Resolve<ScriptedWeb>);
    }

    public World World { get; } = new(new WorldOptions { Content = GameContent.All });

    public ScriptedWeb Web { get; }

    /// <summary>All visible texts.</summary>
    public string Texts => string.Concat(World.View.Screen.Items.ToArray().Select(item => item.Text));

    public T Get<T>() => World.Run(ServiceLocator.Resolve<T>);

    public void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += Frame)
            World.Step(Frame);
    }

    public void Dispose() => World.Dispose();
}
