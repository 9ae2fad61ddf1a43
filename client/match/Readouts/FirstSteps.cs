using Borvane.Game.Character;

namespace Borvane.Client.Match.Readouts;

/// <summary>Tells a newcomer how to run, fire and reload. Each line goes when he has done it.</summary>
public sealed class FirstSteps : Component
{
    private const float SecondsToLearn = 0.7f;
    private const float Gap = 7;

    private PlayerManager players = null!;
    private ControlNames keys = null!;
    private float run, fired;
    private bool hasReloaded;

    protected override void Started()
    {
        players = ServiceLocator.Resolve<PlayerManager>();
        keys = new ControlNames(World);
    }

    protected override void Update()
    {
        if (players.PlayerEntity.Value is not { IsAlive.Value: true } player)
            return;

        var delta = World.Clock.Delta;
        run += player.PlayerInput.GetMovementInput() != Vector2.Zero ? delta : 0;
        fired += player.PlayerInput.IsAttacking ? delta : 0;
        hasReloaded |= player.IsReloading.Value;

        var place = new Vector2(World.View.Screen.Size.X / 2, 196);
        if (run < SecondsToLearn)
            Show(ref place, "ui_controls_run", keys[InputAction.Move_Y], keys[InputAction.Move_X, -1], keys[InputAction.Move_Y, -1], keys[InputAction.Move_X]);

        if (fired < SecondsToLearn)
            Show(ref place, "ui_controls_fire", keys[InputAction.Shoot]);
        else if (!hasReloaded && player.CurrentAmmo.Value < player.MaxAmmo.Value)
            Show(ref place, "reload", keys[InputAction.Reload]);
    }

    private void Show(ref Vector2 place, string term, params ReadOnlySpan<string> caps)
    {
        var screen = World.View.Screen;
        var right = place - new Vector2(Gap, 0);
        for (var i = caps.Length - 1; i >= 0; i--)
        {
            // A stick has no keys for its ways.
            if (i > 0 && caps[i] == caps[0])
                continue;

            var width = KeyCap.WidthOf(screen, caps[i]);
            KeyCap.Show(screen, right - new Vector2(width / 2, 0), caps[i]);
            right.X -= width + 4;
        }

        screen.Write(World.Translations[term], place + new Vector2(Gap, -6), 18);
        place.Y -= 32;
    }
}
