namespace Borvane.Engine;

/// <summary>The player hears from where its object is.</summary>
public sealed class AudioListener : Component
{
    protected override void Enabled() => World.Sound.Listener = this;

    protected override void Disabled()
    {
        if (World.Sound.Listener == this)
            World.Sound.Listener = null;
    }
}
