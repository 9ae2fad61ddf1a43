using Borvane.Game.Core;

namespace Borvane.Client.Match.Overlays;

/// <summary>Lists the values of <see cref="DebugConsoleVariables"/>, each with the key that changes it.</summary>
public sealed class DebugConsole : Component
{
    private const int FirstLine = 20;
    private const float Step = 0.1f;

    protected override void Update()
    {
        var keyboard = World.Input.Keyboard;
        if (keyboard.IsPressed(Key.F5))
            DebugConsoleVariables.TouchAimCancelTolerance = (DebugConsoleVariables.TouchAimCancelTolerance + Step) % 1;

        if (keyboard.IsPressed(Key.F6))
            DebugConsoleVariables.TouchControlToggleWeaponAutoAim ^= true;

        if (keyboard.IsPressed(Key.F7))
            DebugConsoleVariables.TouchControlToggleHeroAbilitiesAutoAim ^= true;

        var lines = new OverlayLines(World.View.Screen, FirstLine);
        lines.Write($"F5 TouchAimCancelTolerance {DebugConsoleVariables.TouchAimCancelTolerance:0.0}");
        lines.Write($"F6 TouchControlToggleWeaponAutoAim {DebugConsoleVariables.TouchControlToggleWeaponAutoAim}");
        lines.Write($"F7 TouchControlToggleHeroAbilitiesAutoAim {DebugConsoleVariables.TouchControlToggleHeroAbilitiesAutoAim}");
    }
}
