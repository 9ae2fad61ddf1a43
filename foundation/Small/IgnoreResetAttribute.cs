namespace Borvane.Utility;

/// <summary>Marks a field that keeps its value when a pooled object is reused, such as an owner or a service.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class IgnoreResetAttribute : Attribute;
