namespace Borvane.Game.Character;

/// <summary>The keys, buttons and sticks of each of a player's actions.</summary>
public sealed class InputBindings : ActionBindings<InputAction>;
