namespace Borvane.Game.Core;

/// <summary>Values of touch controls that a debug console can change while a program runs.</summary>
public sealed class DebugConsoleVariables : Component
{
    private static readonly WorldLocal<Values> Current = new(() => new Values());

    public static float TouchAimCancelTolerance
    {
        get => Current.Value.AimCancelTolerance;
        set => Current.Value.AimCancelTolerance = value;
    }

    public static bool TouchControlToggleWeaponAutoAim
    {
        get => Current.Value.WeaponAutoAim;
        set => Current.Value.WeaponAutoAim = value;
    }

    public static bool TouchControlToggleHeroAbilitiesAutoAim
    {
        get => Current.Value.HeroAbilitiesAutoAim;
        set => Current.Value.HeroAbilitiesAutoAim = value;
    }

    private sealed class Values
    {
        public float AimCancelTolerance { get; set; } = 0.3f;

        public bool WeaponAutoAim { get; set; } = true;

        public bool HeroAbilitiesAutoAim { get; set; } = true;
    }
}
