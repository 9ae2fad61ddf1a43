namespace Borvane.Engine;

/// <summary>The player hears from the position of its object.</summary>
public sealed class AudioListener : Component
{
    protected override void Enabled() => World.Sound.Listener = this;

    protected override void Disabled()
    {
        if (World.Sound.Listener == this)
            World.Sound.Listener = null;
    }
}
