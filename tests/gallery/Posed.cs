using Borvane.Engine;

namespace Borvane.Tests.Gallery;

/// <summary>A control that is shown in a state in which it isn't.</summary>
internal sealed class Posed(InteractionState state, bool isSelected = false) : Control
{
    public override InteractionState State => state;

    public override bool IsSelected => isSelected;
}
