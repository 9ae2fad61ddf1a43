using Borvane.Client.Ui.Look;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows where hits on the player come from: an arc around the character, on the side of the attacker.</summary>
public sealed class HurtView : Widget
{
    private const float Seconds = 1.4f;
    private const float Radius = 176;
    private const float Share = 0.11f;

    private readonly (AbilitySystemCharacter? Source, double At)[] hits = new (AbilitySystemCharacter?, double)[4];
    private PlayerManager players = null!;

    public required DamageEvent DamageEvent { get; init; }

    protected override void Started() => players = ServiceLocator.Resolve<PlayerManager>();

    protected override void Enabled() => DamageEvent.OnClientTrigger += Remember;

    protected override void Disabled() => DamageEvent.OnClientTrigger -= Remember;

    protected override void Draw(ScreenText screen)
    {
        if (players?.PlayerEntity.Value is not { IsAlive.Value: true } player || World.View.MainCamera is not { } camera)
            return;

        var own = Seen(player.GraphicalObject.Position);
        foreach (var (source, at) in hits)
        {
            var part = (float)((World.Clock.Time - at) / Seconds);
            if (source is not { IsDestroyed: false } || part >= 1)
                continue;

            var way = Seen(source.Position) - own;
            var angle = float.RadiansToDegrees(MathF.Atan2(way.X, way.Y)) - 180 * Share;
            var size = Radius * 2 + 18 * (1 - MathF.Min(1, part * 8));
            screen.Ring(own, size + 5, 15, Palette.Ink.WithOpacity(0.45f * (1 - part)), Share + 0.006f, angle - 1);
            screen.Ring(own, size, 10, Palette.Tile.WithOpacity(1 - part * part), Share, angle);
        }

        Vector2 Seen(Vector3 place)
        {
            var seen = camera.WorldToViewport(place + Vector3.UnitY);
            return new Vector2(seen.X, seen.Y) * screen.Size;
        }
    }

    /// <summary>Keeps one arc for each source. When there are too many, a new one replaces the oldest.</summary>
    private void Remember(DamageEventContext damage)
    {
        if (players?.PlayerEntity.Value is not { } player
            || damage.Target?.Object != player.Object
            || damage.Source is not { } source
            || PlayerEntity.AuthorOf(source) is not { } author
            || author == player)
            return;

        var place = 0;
        for (var i = 0; i < hits.Length; i++)
        {
            if (hits[i].Source == source)
            {
                place = i;
                break;
            }

            if (hits[i].At < hits[place].At)
                place = i;
        }

        hits[place] = (source, World.Clock.Time);
    }
}
