namespace Borvane.Tests.Client;

/// <summary>What players do while a response takes long.</summary>
public enum Impatience
{
    PressesTwice,
    PressesAgainLater,
    LeavesAndComesBack,
}
