using System.Globalization;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Shots;

/// <summary>Lets a number rise from whom the player hits, and from his own character when it is hit.</summary>
public sealed class DamageNumbers : Component
{
    private static readonly Color Dealt = Color.Hex(0xFFF3D0);
    private static readonly Color Critical = Color.Hex(0xFFB52E);
    private static readonly Color Taken = Color.Hex(0xFF5D4D);

    private readonly Stack<RisingText> idle = new();
    private int shown;

    public required DamageEvent DamageEvent { get; init; }

    protected override void Created() => DamageEvent.OnClientTrigger += Show;

    protected override void Destroyed() => DamageEvent.OnClientTrigger -= Show;

    private void Show(DamageEventContext damage)
    {
        if (damage.Target?.Get<PlayerEntity>() is not { } target
            || !ServiceLocator.TryResolve<PlayerManager>(out var players)
            || players!.TrackedEntity.Value is not { } tracked)
            return;

        var isTaken = target == tracked;
        if (!isTaken && damage.Source?.Object != tracked.Object)
            return;

        if (!idle.TryPop(out var number))
            number = Object.AddChild("number").Add(new RisingText { Finished = idle.Push });

        var text = MathF.Round(damage.Damage).ToString(CultureInfo.InvariantCulture);
        var isCritical = damage.CriticalMultiplier > 1;
        // Side by side, so that a burst can be read.
        var place = target.GraphicalObject.Position + new Vector3((shown++ % 5 - 2) * 0.3f, 1.7f, 0);
        number.Rise(place, text, isTaken ? Taken : isCritical ? Critical : Dealt, isCritical ? 24 : 18);
    }
}

/// <summary>A text that rises, fades and is given back.</summary>
public sealed class RisingText : Component
{
    private const float Seconds = 0.8f;
    private const float Height = 1.2f;

    private readonly WorldText text = new() { Lift = 0, IsEnabled = false };
    private float age;

    public required Action<RisingText> Finished { get; init; }

    public void Rise(Vector3 place, string words, Color color, float size)
    {
        (Position, age) = (place, 0);
        (text.Text, text.Color, text.Size) = (words, color, size);
        text.IsEnabled = IsEnabled = true;
    }

    protected override void Created() => Object.Add(text);

    protected override void LateUpdate()
    {
        age += World.Clock.Delta;
        var part = MathF.Min(age / Seconds, 1);
        text.Offset = new(0, Height * (1 - (1 - part) * (1 - part)), 0);
        text.Color = text.Color.WithOpacity(MathF.Min(1, (1 - part) * 3));
        if (part < 1)
            return;

        text.IsEnabled = IsEnabled = false;
        Finished(this);
    }
}
