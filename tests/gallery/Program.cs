using Borvane.Desktop;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Match.Maps;
using Borvane.Tests;
using Borvane.Tests.Gallery;

// borvane-gallery [NAME] [--size 1024x768] [--save FILE]: opens a screen on its own; page up and page down go through all of
// them. With --save it only saves a picture of the screen.
var name = args.Length > 0 && !args[0].StartsWith('-') ? args[0] : GalleryScreens.All[0].Name;
var shown = Array.FindIndex(GalleryScreens.All, screen => screen.Name == name);
if (shown < 0)
{
    Console.WriteLine($"The gallery has: {string.Join(' ', GalleryScreens.All.Select(screen => screen.Name))}");
    return 1;
}

using var world = new World(new WorldOptions { HasGraphics = true, Content = GameContent.All, Scenes = [MapScene.Village], LogToConsole = true });
world.Run(() =>
{
    world.Scenes.Load(MapScene.Village.Name);
    var camera = new SceneObject("camera") { LocalPosition = new(0, 7, -22) };
    camera.Add(new Camera());
    camera.Forward = new(0, -0.2f, 1);
    world.Place(camera);
    var controls = new ActionMap<InputAction>(world.Input, world.Assets.Get<InputBindings>("controls"));
    world.Selection.Keys = new SelectionKeys<InputAction>(
        controls, InputAction.UIHorizontal, InputAction.UIVertical, InputAction.UISubmit, InputAction.UICancel);
});
var open = GalleryScreens.All[shown].Open(world);
world.Updates.Add(_ =>
{
    var keys = world.Input.Keyboard;
    var step = (keys.IsPressed(Key.PageDown) ? 1 : 0) - (keys.IsPressed(Key.PageUp) ? 1 : 0);
    if (step == 0)
        return;

    open.Destroy();
    shown = (shown + step + GalleryScreens.All.Length) % GalleryScreens.All.Length;
    open = GalleryScreens.All[shown].Open(world);
});
var size = (Find("--size") ?? "1280x720").Split('x').Select(int.Parse).ToArray();
using var window = new GameWindow(world, new WindowOptions { Width = size[0], Height = size[1] });
var file = Find("--save");
if (file is null)
{
    window.Run();
    return 0;
}

// The window renders the pictures of items one after the other.
for (var frame = 0; frame < 60; frame++)
    window.Step(0.02);

window.Drawn += () => window.Screenshot(file);
window.Step(0);
return 0;

string? Find(string option) => Array.IndexOf(args, option) is var place and >= 0 && place + 1 < args.Length ? args[place + 1] : null;
