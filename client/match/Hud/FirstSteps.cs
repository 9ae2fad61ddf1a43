using Borvane.Client.Ui.Look;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Hud;

/// <summary>Tells a newcomer how to run, fire and reload. Each line goes when he has done it.</summary>
public sealed class FirstSteps : Component
{
    private const float SecondsToLearn = 0.7f;

    private PlayerManager players = null!;
    private float run, fired;
    private bool hasReloaded;

    public required SceneObject Run { get; init; }

    /// <summary>A stick has no keys for its ways.</summary>
    public required IReadOnlyList<SceneObject> OtherKeys { get; init; }

    public required SceneObject Fire { get; init; }

    public required SceneObject Reload { get; init; }

    public static void AddTo(Widget screen)
    {
        var lines = screen.Add(new Column { Gap = 8 });
        var run = AddLine(lines, "ui_controls_run");
        run.Add(new ControlView { Action = InputAction.Move_Y });
        var others = new[] { (InputAction.Move_X, -1f), (InputAction.Move_Y, -1f), (InputAction.Move_X, 1f) }
            .Select(key => run.Add(new ControlView { Action = key.Item1, Way = key.Item2 }).Object)
            .ToArray();

        var fire = AddLine(lines, "ui_controls_fire");
        fire.Add(new ControlView { Action = InputAction.Shoot });
        var reload = AddLine(lines, "reload");
        reload.Add(new ControlView { Action = InputAction.Reload });
        lines.Object.Add(new FirstSteps { Run = run.Object, OtherKeys = others, Fire = fire.Object, Reload = reload.Object });
    }

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        ServiceLocator.Resolve<ActionMap<InputAction>>().LastActive.Listen(this, device =>
        {
            foreach (var key in OtherKeys)
                key.IsActive = device != InputDevice.Gamepad;
        });
    }

    protected override void Update()
    {
        var player = players.PlayerEntity.Value is { IsAlive.Value: true } alive && !IsTouched ? alive : null;
        if (player is not null)
            Watch(player, World.Clock.Delta);

        Run.IsActive = player is not null && run < SecondsToLearn;
        Fire.IsActive = player is not null && fired < SecondsToLearn;
        Reload.IsActive = player is not null && !Fire.IsActive && !hasReloaded && player.CurrentAmmo.Value < player.MaxAmmo.Value;
    }

    /// <summary>Buttons on the screen say what they are for.</summary>
    private static bool IsTouched => ServiceLocator.Resolve<InputModel>() is { IsControllerActive.Value: false, IsMouseFiringEnabled.Value: false };

    private static Row AddLine(Widget lines, string term)
    {
        var line = lines.Add(new Row { Gap = 5 });
        line.AddLabel(Letters.Small, term).Padding = new(0, 6, 0, 0);
        return line;
    }

    private void Watch(PlayerEntity player, float delta)
    {
        run += player.PlayerInput.GetMovementInput() != Vector2.Zero ? delta : 0;
        fired += player.PlayerInput.IsAttacking ? delta : 0;
        hasReloaded |= player.IsReloading.Value;
    }
}
