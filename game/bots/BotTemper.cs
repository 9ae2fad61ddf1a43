using Borvane.Protocol.Assets;

namespace Borvane.Game.Bots;

/// <summary>The personality of a bot. In each match, every bot is given one at random.</summary>
public sealed class BotTemper : DataAsset
{
    public BotTree Tree = null!;

    /// <summary>How often heroes of each class get this temper, relative to the other tempers.</summary>
    public Dictionary<HeroClass, float> Weights = [];

    /// <summary>The largest aiming error to either side in degrees: of the best bots and of the worst.</summary>
    public Vector2 AimError = new(7, 20);

    /// <summary>The share of a fight in which it aims without firing.</summary>
    public float Hesitation;

    /// <summary>Seconds from seeing an enemy to the first shot: the least and the most.</summary>
    public Vector2 Reaction = new(0.4f, 1);

    /// <summary>Metres within which it notices others. It notices an attacker from farther away.</summary>
    public float Sight = 14;

    /// <summary>The same in the first round of the safe zone, when everybody looks for weapons.</summary>
    public float FirstSight = 6;

    /// <summary>It looks for a fight when nobody in the match was hurt for so many seconds: the least and the most.</summary>
    public Vector2 Patience = new(14, 20);

    /// <summary>
    /// Right after a kill in the match, it avoids fights if it has less than this share of its health and armour. The share falls
    /// to 0 within <see cref="Fright"/>.
    /// </summary>
    public float Fear = 1.2f;

    /// <summary>Seconds after a kill until it has no fear left.</summary>
    public float Fright = 65;

    /// <summary>The least and the greatest distance from which it likes to fight, as shares of its weapon's range.</summary>
    public Vector2 FightingRange = new(0.35f, 0.75f);

    /// <summary>Seconds between two throws of its gadget: the least and the most.</summary>
    public Vector2 GadgetPause = new(3, 12);
}
