using Borvane.Game.Abilities;

namespace Borvane.Game.Checks;

/// <summary>What winds up is held: with another kind of press the winding up never happens.</summary>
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
