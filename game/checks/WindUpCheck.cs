using Borvane.Game.Abilities;

namespace Borvane.Game.Checks;

/// <summary>
/// Checks that abilities with a wind-up are activated by holding the button. With any other activation type they never wind up.
/// </summary>
public sealed class WindUpCheck : IContentCheck
{
    public void Check(AssetStore assets, ContentReport report)
    {
        foreach (var ability in assets.All<AbstractAbilityScriptableObject>().Where(ability => ability.ShouldWindUp))
        {
            if (ability.MouseControlActivationType != ActivationType.OnButtonHold || ability.JoystickControlActivationType != ActivationType.OnButtonHold)
                report.Error(ability, "ShouldWindUp", "needs OnButtonHold for mouse and joystick");
        }
    }
}
