using System.Globalization;

namespace Borvane.Client.Match.Hud;

/// <summary>One number beside a character: it jumps out, rises, fades and returns to the pool.</summary>
public sealed class TextIndicatorAnimation : Widget
{
    private const float Seconds = 0.8f;
    private const float Rise = 52;
    private const float Plain = 21;
    private const float Large = 30;

    private static readonly Color Critical = Color.Hex(0xFFB52E);

    private static readonly Dictionary<DamageIndicatorType, Color> DamageColorTable = new()
    {
        [DamageIndicatorType.NormalTarget] = Color.Hex(0xFFF3D0),
        [DamageIndicatorType.NormalSelf] = Color.Hex(0xFF5D4D),
        [DamageIndicatorType.Armour] = Color.Hex(0x9ADBFF),
        [DamageIndicatorType.Healing] = Color.Hex(0x9BEF7A),
    };

    private TextIndicatorSpawner spawner = null!;
    private SceneObject? target;
    private Action<TextIndicatorAnimation>? animCallBack;
    private Color color;
    private float age;

    public DamageIndicatorType Type { get; private set; }

    public string Text { get; private set; } = "";

    /// <summary>Pixels from the character, so that the number covers neither its bars nor the number before.</summary>
    public Vector2 Beside { get; set; }

    /// <summary>Shows a number that follows an object.</summary>
    public void SetData(DamageIndicatorType type, int displayValue, SceneObject follows, TextIndicatorSpawner from)
    {
        SetData(type, displayValue, follows.Position, from);
        target = follows;
    }

    /// <summary>Shows a number that stays in its place.</summary>
    public void SetData(DamageIndicatorType type, int displayValue, Vector3 place, TextIndicatorSpawner from)
    {
        spawner = from;
        target = null;
        Type = type;
        Text = displayValue.ToString(CultureInfo.InvariantCulture);
        color = DamageColorTable.GetValueOrDefault(type, Critical);
        Offset = from.GetScreenPosition(place);
    }

    public void PlayAnimation(Action<TextIndicatorAnimation> callBack)
    {
        age = 0;
        animCallBack = callBack;
    }

    protected override void LateUpdate()
    {
        if (target is { IsDestroyed: false })
            Offset = spawner.GetScreenPosition(target.Position);

        age += World.Clock.Delta;
        if (age < Seconds)
            return;

        var done = animCallBack;
        animCallBack = null;
        done?.Invoke(this);
    }

    protected override void Draw(ScreenText screen)
    {
        var part = MathF.Min(age / Seconds, 1);
        var place = Area.Low + Beside + new Vector2(0, Rise * part * (2 - part));
        var isCritical = Type == DamageIndicatorType.Critical;
        screen.Group(place, MathF.Min(1, (1 - part) * 3), 1 + 0.4f * MathF.Max(0, 1 - part * 7));
        screen.Print(Text, place, isCritical ? Large : Plain, color, isCritical ? 4 : 3);
        screen.EndGroup();
    }
}
