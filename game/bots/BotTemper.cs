using Borvane.Protocol.Assets;

namespace Borvane.Game.Bots;

/// <summary>What makes one bot different from another: each match draws one for every bot.</summary>
public sealed class BotTemper : DataAsset
{
    public BotTree Tree = null!;

    /// <summary>How often heroes of each class have it, measured against the other tempers.</summary>
    public Dictionary<HeroClass, float> Weights = [];

    /// <summary>Degrees that it aims beside its target at most, to either side: from the best to the worst of them.</summary>
    public Vector2 AimError = new(7, 20);

    /// <summary>The share of a fight in which it only aims.</summary>
    public float Hesitation;

    /// <summary>Seconds from seeing somebody to the first shot.</summary>
    public Vector2 Reaction = new(0.4f, 1);

    /// <summary>Metres from which it notices others, while nobody hurts it.</summary>
    public float Sight = 14;

    /// <summary>The same in the first round of the ring, when everybody looks for weapons.</summary>
    public float FirstSight = 6;

    /// <summary>Seconds in which nobody in the match is hurt, after which it looks for a fight: from the least to the most.</summary>
    public Vector2 Patience = new(14, 20);

    /// <summary>
    /// The share of health and armour below which it would rather be elsewhere, just after somebody has fallen. It falls to nothing
    /// within <see cref="Fright"/>.
    /// </summary>
    public float Fear = 1.2f;

    /// <summary>Seconds from somebody's fall until it fears nothing.</summary>
    public float Fright = 65;

    /// <summary>The shares of its weapon's range between which it likes to fight.</summary>
    public Vector2 FightingRange = new(0.35f, 0.75f);

    /// <summary>Seconds from one grenade to the next, if there is somebody to throw it at.</summary>
    public Vector2 GadgetPause = new(3, 12);
}
