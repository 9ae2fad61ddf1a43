namespace Borvane.Utility;

/// <summary>Marks a field that keeps its value from one life of a pooled object to the next, as an owner or a service.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class IgnoreResetAttribute : Attribute;
