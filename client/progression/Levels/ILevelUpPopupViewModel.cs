namespace Borvane.Client.Progression;

/// <summary>Tells the player that his account has reached another level.</summary>
public interface ILevelUpPopupViewModel
{
    /// <summary>Does nothing unless it has since the last time.</summary>
    void ShowLevelUpIfNeeded();
}
