namespace Borvane.Engine;

/// <summary>Places its content on top of each other, the later widgets above.</summary>
public sealed class Stack : Widget;
