namespace Borvane.Game.Character;

/// <summary>Which keys, buttons and sticks a player has for what.</summary>
public sealed class InputBindings : ActionBindings<InputAction>;
