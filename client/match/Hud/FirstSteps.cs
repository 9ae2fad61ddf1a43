using Borvane.Client.Ui.Look;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>
/// Tells new players how to run, fire and reload. Each line disappears when they have done it, and after all three none is shown
/// again.
/// </summary>
public sealed class FirstSteps : Component
{
    private const float SecondsToLearn = 0.7f;
    private const int ShotsToLearn = 4;

    private static readonly Setting<bool> HasLearned = new("controls_learned", false);

    private PlayerManager players = null!;
    private ActionMap<InputAction> controls = null!;
    private float run, ammo;
    private int shots;
    private bool hasReloaded;

    public required SceneObject Run { get; init; }

    /// <summary>The keys for the other directions; hidden for a gamepad, whose stick has them all.</summary>
    public required IReadOnlyList<SceneObject> OtherKeys { get; init; }

    /// <summary>Explains how to fire, as most weapons fire once for each click, and new players hold the button.</summary>
    public required Label Fire { get; init; }

    public required SceneObject Reload { get; init; }

    public static void AddTo(Widget screen)
    {
        var lines = screen.Add(new Column { Gap = 8 });
        var (run, _) = AddLine(lines, "ui_controls_run");
        run.Add(new ControlView { Action = InputAction.Move_Y });
        var others = new[] { (InputAction.Move_X, -1f), (InputAction.Move_Y, -1f), (InputAction.Move_X, 1f) }
            .Select(key => run.Add(new ControlView { Action = key.Item1, Way = key.Item2 }).Object)
            .ToArray();

        var (fire, words) = AddLine(lines, "ui_controls_fire");
        fire.Add(new ControlView { Action = InputAction.Shoot });
        var (reload, _) = AddLine(lines, "reload");
        reload.Add(new ControlView { Action = InputAction.Reload });
        lines.Object.Add(new FirstSteps { Run = run.Object, OtherKeys = others, Fire = words, Reload = reload.Object });
    }

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        controls = ServiceLocator.Resolve<ActionMap<InputAction>>();
        controls.LastActive.Listen(this, device =>
        {
            foreach (var key in OtherKeys)
                key.IsActive = device != InputDevice.Gamepad;
        });
    }

    protected override void Update()
    {
        var player = players.PlayerEntity.Value is { IsAlive.Value: true } alive && !HasLearned.Value && !IsTouched ? alive : null;
        if (player is not null)
            Watch(player, World.Clock.Delta);

        Run.IsActive = player is not null && run < SecondsToLearn;
        var fire = Fire.Object.Parent!;
        fire.IsActive = player is not null && shots < ShotsToLearn;
        Reload.IsActive = player is not null && !fire.IsActive && !hasReloaded && player.CurrentAmmo.Value < player.MaxAmmo.Value;
    }

    /// <summary>Whether the player uses the touch controls, whose icons explain themselves.</summary>
    private static bool IsTouched => ServiceLocator.Resolve<InputModel>() is { IsControllerActive.Value: false, IsMouseFiringEnabled.Value: false };

    private static (Row Line, Label Words) AddLine(Widget lines, string term)
    {
        var line = lines.Add(new Row { Gap = 5 });
        var words = line.AddLabel(TextStyle.Small, term);
        words.Padding = new(0, 6, 0, 0);
        return (line, words);
    }

    private void Watch(PlayerEntity player, float delta)
    {
        run += player.PlayerInput.GetMovementInput() != Vector2.Zero ? delta : 0;
        // Another weapon may have less ammunition.
        shots += player.CurrentAmmo.Value < ammo && !player.IsSwitchingWeapon.Value ? 1 : 0;
        ammo = player.CurrentAmmo.Value;
        hasReloaded |= player.IsReloading.Value;
        if (run >= SecondsToLearn && shots >= ShotsToLearn && hasReloaded)
            HasLearned.Value = true;

        var isClicked = controls.LastActive.Value != InputDevice.Gamepad
            && player.WeaponManager.WeaponAbility.Value is { FiringType: FiringType.SemiAutomatic };
        Fire.Term = isClicked ? "ui_controls_click_to_fire" : "ui_controls_fire";
    }
}
