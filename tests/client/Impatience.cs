namespace Borvane.Tests.Client;

/// <summary>What players do whose answer takes its time.</summary>
public enum Impatience
{
    PressesTwice,
    PressesAgainLater,
    LeavesAndComesBack,
}
