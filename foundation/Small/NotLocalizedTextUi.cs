using Borvane.Engine;

namespace WQZ.Utility.Localization;

/// <summary>Marks a text that is the same in every language.</summary>
public sealed class NotLocalizedTextUi : Component;
