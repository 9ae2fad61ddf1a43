namespace Borvane.Animation.Generated;

/// <summary>The layers of a match character's animator.</summary>
public static class CharacterAnimatorLayers
{
    public const int BASE_LAYER = 0;
    public const int UPPER_BODY = 1;
    public const int FULL_BODY_IN_MATCH = 2;
    public const int FULL_BODY_END_MATCH = 3;
}
