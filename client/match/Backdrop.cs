namespace Borvane.Client.Match;

/// <summary>Shows the village on a quiet day to a player who waits. As soon as a camera of the match is there, it goes.</summary>
public sealed class Backdrop : Component
{
    private bool isShown;

    protected override void Update()
    {
        var cameras = World.View.Cameras.Count;
        if (isShown && cameras > 1)
        {
            World.Scenes.Unload(Stroll.Scene.Name);
            isShown = false;
        }
        else if (!isShown && cameras == 0)
        {
            World.Scenes.Load(Stroll.Scene.Name, SceneLoadMode.Additive);
            isShown = true;
        }
    }
}
