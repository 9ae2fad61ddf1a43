namespace Borvane.Client.Match;

/// <summary>How a gadget looks and reads.</summary>
public sealed class GadgetUiData : AbilityUiData;
