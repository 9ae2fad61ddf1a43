using System.Globalization;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Shots;

/// <summary>What one blow cost. It rises, fades and is given back.</summary>
public sealed class RisingNumber : Component
{
    private const float Seconds = 0.8f;
    private const float Height = 1.2f;

    private readonly WorldText text = new() { Lift = 0, IsEnabled = false };
    private float amount;

    public required Action<RisingNumber> Finished { get; init; }

    public PlayerEntity? Target { get; private set; }

    public string Ability { get; private set; } = "";

    public float Age { get; private set; }

    public void Begin(PlayerEntity target, string ability, Vector3 place)
    {
        (Target, Ability, Position) = (target, ability, place);
        (Age, amount, text.Size) = (0, 0, 0);
        text.IsEnabled = IsEnabled = true;
    }

    /// <summary>The largest and latest of its parts says how the whole looks.</summary>
    public void Add(float damage, Color color, bool isLarge)
    {
        amount += damage;
        text.Text = MathF.Round(amount).ToString(CultureInfo.InvariantCulture);
        if (isLarge || text.Size < 19)
            (text.Color, text.Size) = (color, isLarge ? 25 : 19);
    }

    protected override void Created() => Object.Add(text);

    protected override void LateUpdate()
    {
        Age += World.Clock.Delta;
        var part = MathF.Min(Age / Seconds, 1);
        text.Offset = new(0, Height * (1 - (1 - part) * (1 - part)), 0);
        text.Color = text.Color.WithOpacity(MathF.Min(1, (1 - part) * 3));
        if (part < 1)
            return;

        text.IsEnabled = IsEnabled = false;
        Target = null;
        Finished(this);
    }
}
