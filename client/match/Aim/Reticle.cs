using Borvane.Game.Character;

namespace Borvane.Client.Match.Aim;

/// <summary>A ring at the pointer in place of the system's arrow, and below it how far a reload is.</summary>
public sealed class Reticle : Component
{
    private static readonly Color Light = Color.White.WithOpacity(0.95f);
    private static readonly Color Dark = new(10, 13, 24, 150);
    private static readonly Vector2 ReloadBar = new(44, 5);

    private PlayerManager players = null!;

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        World.ViewUpdates.Listen(this, _ => Show());
    }

    protected override void Disabled() => World.Input.Pointer.IsShown = true;

    private void Show()
    {
        var player = players.PlayerEntity.Value;
        var isAiming = player is { IsAlive.Value: true, PlayerInput.AimControl: AimControl.TargetSelect };
        World.Input.Pointer.IsShown = !isAiming;
        if (!isAiming)
            return;

        var screen = World.View.Screen;
        var place = screen.Pointer;
        screen.Box(place, new(23), 11.5f, Color.Clear, Dark, 3.6f);
        screen.Box(place, new(21), 10.5f, Color.Clear, Light, 1.8f);
        screen.Box(place, new(4), 2, Light);
        if (player!.IsReloading.Value)
            ShowReload(screen, place - new Vector2(0, 22), 1 - player.WeaponManager.ReloadDurationPercentage.Value);
    }

    private static void ShowReload(ScreenText screen, Vector2 place, float part)
    {
        var done = ReloadBar with { X = ReloadBar.X * part };
        screen.Box(place, ReloadBar + new Vector2(3), 4, Dark);
        screen.Box(place - new Vector2((ReloadBar.X - done.X) / 2, 0), done, 2.5f, Light);
    }
}
