namespace Borvane.Desktop;

/// <summary>The machine can't show the game. The message says what is missing and how to get it.</summary>
public sealed class WindowException(string message) : Exception(message);
