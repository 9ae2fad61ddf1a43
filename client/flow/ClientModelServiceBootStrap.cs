using Borvane.Client.Match.Entrance;
using Borvane.Client.Ui;
using Borvane.Game.Character;
using Borvane.Game.Core;
using WQZ.Audio;

namespace Borvane.Client.Flow;

/// <summary>Builds what only a client needs before the first scene.</summary>
public static class ClientModelServiceBootStrap
{
    public static void Initialize()
    {
        if (!ServiceLocator.Exists<ISceneService>())
            ServiceLocator.Register<ISceneService>(new SceneService());

        var stateEvents = new StateEvents();
        ServiceLocator.Register<IStateEvents>(stateEvents);
        ServiceLocator.Register(new TransportModel());

        // Without a backend a player proves who he is by a secret of this start.
        ServiceLocator.Register(new PlayerLoadOutSelectionModel(new ReactiveProperty<string>(""), new ReactiveProperty<string>($"{Guid.NewGuid()}")));
        ServiceLocator.Register(new AudioPositionModel());
        ServiceLocator.Register(new MenuCameraModel());
        ServiceLocator.Register(new LoadingService());
        ServiceLocator.Register<IGameServerManager>(new GameServerManager(stateEvents));
        RegisterControls(World.Current);
    }

    private static void RegisterControls(World world)
    {
        var model = new InputModel();
        var controls = new ActionMap<InputAction>(world.Input, world.Assets.Get<InputBindings>("controls"));
        controls.LastActive.Subscribe(device => model.IsControllerActive.Value = device == InputDevice.Gamepad);
        model.IsMouseFiringEnabled.Subscribe(isEnabled => controls.ReadsMouse = isEnabled);
        ServiceLocator.Register(model);
        ServiceLocator.Register(controls);
        world.Selection.Keys = new SelectionKeys<InputAction>(
            controls, InputAction.UIHorizontal, InputAction.UIVertical, InputAction.UISubmit, InputAction.UICancel);
    }
}
