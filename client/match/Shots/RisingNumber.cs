using System.Globalization;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Shots;

/// <summary>What a shot or a burst cost. It jumps with every hit; then it rises, fades and is given back.</summary>
public sealed class RisingNumber : Component
{
    private const float Seconds = 0.8f;
    private const float Height = 1.2f;
    private const float Plain = 19;
    private const float Large = 25;
    private const float Jump = 1.35f;
    private const float JumpSeconds = 0.1f;

    private readonly WorldText text = new() { Lift = 0, IsEnabled = false };
    private Color color;
    private float size;
    private float amount;

    public required Action<RisingNumber> Finished { get; init; }

    public PlayerEntity? Target { get; private set; }

    public string Ability { get; private set; } = "";

    /// <summary>Seconds since the last hit.</summary>
    public float Age { get; private set; }

    public void Begin(PlayerEntity target, string ability, Vector3 place)
    {
        Target = target;
        Ability = ability;
        Position = place;
        amount = 0;
        size = 0;
        text.IsEnabled = IsEnabled = true;
    }

    /// <summary>One great hit makes the whole look great.</summary>
    public void Add(float damage, Color paint, bool isLarge)
    {
        Age = 0;
        amount = amount + damage;
        text.Text = MathF.Round(amount).ToString(CultureInfo.InvariantCulture);
        if (isLarge || size < Plain)
        {
            color = paint;
            size = isLarge ? Large : Plain;
        }
    }

    protected override void Created() => Object.Add(text);

    protected override void LateUpdate()
    {
        var part = MathF.Min(Age / Seconds, 1);
        text.Offset = new(0, Height * part * (2 - part), 0);
        text.Size = size * float.Lerp(Jump, 1, MathF.Min(Age / JumpSeconds, 1));
        text.Color = color.WithOpacity(MathF.Min(1, (1 - part) * 3));
        Age += World.Clock.Delta;
        if (part < 1)
            return;

        text.IsEnabled = IsEnabled = false;
        Target = null;
        Finished(this);
    }
}
