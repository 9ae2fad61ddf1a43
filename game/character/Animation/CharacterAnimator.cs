namespace Borvane.Game.Character;

/// <summary>Shows what a character does.</summary>
public sealed class CharacterAnimator : NetworkComponent
{
    /// <summary>Takes up the input of a tick.</summary>
    public void UpdateAnimator(in InputData inputData)
    {
    }
}
