using Borvane.Client.Ui;

namespace Borvane.Client.Progression;

/// <summary>
/// Shows a screen with a list that selects one of its entries. That entry stays selected, instead of the default control.
/// </summary>
public abstract class EntryPanelView<T> : PanelView<T>
    where T : PanelViewModel
{
    protected EntryPanelView() => RestoreToDefaultSelectable = true;

    protected override SceneObject DefaultSelectable =>
        World.Selection.Selected is { } selected && selected.GetInParents<EntryPanelView<T>>() == this ? selected : base.DefaultSelectable;
}
