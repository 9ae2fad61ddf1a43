using System.Globalization;
using Borvane.Game.Abilities;

namespace Borvane.Client.Match.Hud;

/// <summary>Writes what one attribute of the player's character is worth, for whoever tunes it.</summary>
public sealed class AttributeTextView : Component
{
    private float? written;

    public required AttributeScriptableObject Attribute { get; init; }

    public required Label AttributeValueCounter { get; init; }

    protected override void Update()
    {
        var present = ServiceLocator.TryResolve<AttributeComponent>(out var attributes) && attributes.GetAttributeValue(Attribute, out var value)
            ? value.CurrentValue
            : 0;
        if (present == written)
            return;

        written = present;
        AttributeValueCounter.Text = string.Create(CultureInfo.InvariantCulture, $"{Attribute.AssetName}: {present}");
    }
}
