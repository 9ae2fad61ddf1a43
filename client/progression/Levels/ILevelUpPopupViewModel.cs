namespace Borvane.Client.Progression;

/// <summary>Tells the player that the account has reached another level.</summary>
public interface ILevelUpPopupViewModel
{
    /// <summary>Does nothing if the player knows the level already.</summary>
    void ShowLevelUpIfNeeded();
}
