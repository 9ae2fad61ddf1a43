using Borvane.Client.Flow;
using Borvane.Client.Ui;

namespace Borvane.Client.Match.Village;

/// <summary>Shows the village on a quiet day to a player who waits. As soon as a camera of the match is there, it goes.</summary>
public sealed class Backdrop : Component
{
    private RetryNotice notice = null!;
    private bool isShown;

    protected override void Started() => notice = Get<RetryNotice>()!;

    protected override void Update()
    {
        var cameras = World.View.Cameras.Count;
        if (isShown && cameras > 1)
        {
            // The scene ends with the next picture only; in this one its camera would be under the match's.
            World.View.MainCamera!.IsEnabled = false;
            World.Scenes.Unload(Stroll.Scene.Name);
            isShown = false;
        }
        else if (!isShown && cameras == 0)
        {
            World.Scenes.Load(Stroll.Scene.Name, SceneLoadMode.Additive);
            isShown = true;
        }

        if (World.View.MainCamera is null)
            NightSky.Draw(World.View.Screen, new(Vector2.Zero, World.View.Screen.Size));

        if (isShown && notice.Text is null)
            Logo.Write(World.View.Screen);
    }
}
