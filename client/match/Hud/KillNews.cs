using Borvane.Client.Ui.Look;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows for a moment which opponent the player has eliminated.</summary>
public sealed class KillNews : Widget
{
    private const float Seconds = 2.4f;
    private const float LetterSize = 26;
    private const float SignSize = 32, Gap = 10;

    private double toldAt = double.NegativeInfinity;

    public KillNews() => Height = 44;

    public required KillEvent KillEvent { get; init; }

    /// <summary>The last message.</summary>
    public string Told { get; private set; } = "";

    protected override void Enabled() => KillEvent.OnClientTrigger += Tell;

    protected override void Disabled() => KillEvent.OnClientTrigger -= Tell;

    protected override void Draw(ScreenText screen)
    {
        var age = (float)(World.Clock.Time - toldAt);
        if (age >= Seconds)
            return;

        var place = Area.Middle;
        var width = screen.Measure(Told, LetterSize, TextFace.Display);
        var opacity = MathF.Min(1, (Seconds - age) * 4);
        screen.Group(place, opacity, 0.6f + 0.4f * Ease.Overshoot(MathF.Min(1, age * 6)));
        screen.Print(Told, place + new Vector2((SignSize + Gap) / 2, 0), LetterSize, rim: 3);
        screen.Sign(Icons.Skull, place - new Vector2((width + Gap) / 2, 0), SignSize, Palette.Tile, 3);
        screen.EndGroup();
    }

    private void Tell(KillEventContext context)
    {
        if (!ServiceLocator.TryResolve<PlayerManager>(out var players)
            || PlayerEntity.AuthorOf(context.Caster) is not { } killer
            || killer != players.PlayerEntity.Value
            || context.Target?.Get<PlayerEntity>() is not { } fallen
            || fallen == killer)
            return;

        Told = ReadingOrder.Write(World.Translations["ui_match_eliminated"].Replace("{[NAME]}", fallen.PlayerName.Value));
        toldAt = World.Clock.Time;
    }
}
