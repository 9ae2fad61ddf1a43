namespace Borvane.Engine;

/// <summary>A component that closes or goes back when the player cancels while something on its object or below is selected.</summary>
public interface ICancellable
{
    /// <summary>False leaves it to whatever stands above.</summary>
    bool Cancel();
}
