namespace Borvane.Game.Character;

/// <summary>How the local player aims: at a point with the mouse, or into a direction with a stick or a finger.</summary>
public sealed class InputModel
{
    public ReactiveProperty<bool> IsControllerActive { get; } = new(false);

    public ReactiveProperty<bool> IsMouseFiringEnabled { get; } = new(!OperatingSystem.IsAndroid() && !OperatingSystem.IsIOS());
}
