namespace Borvane.Engine;

/// <summary>
/// A component that closes or goes back when the player cancels while something on its object or below is selected.
/// </summary>
public interface ICancellable
{
    /// <summary>Returns false to leave it to the objects above.</summary>
    bool Cancel();
}
