using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>A control that is displayed in a given state, whatever its real one.</summary>
internal sealed class ControlInState(InteractionState state, bool isSelected = false) : Control
{
    public override InteractionState State => state;

    public override bool IsSelected => isSelected;
}
