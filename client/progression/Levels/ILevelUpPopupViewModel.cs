namespace Borvane.Client.Progression;

/// <summary>Tells the player that the account has reached another level.</summary>
public interface ILevelUpPopupViewModel
{
    /// <summary>Shows the new level, unless the player has seen it already.</summary>
    void ShowLevelUpIfNeeded();
}
