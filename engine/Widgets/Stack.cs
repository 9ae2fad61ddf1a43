namespace Borvane.Engine;

/// <summary>Things that lie over each other, the later ones above.</summary>
public sealed class Stack : Widget;
