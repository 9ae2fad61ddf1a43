namespace Borvane.Client.Progression;

/// <summary>A screen with a list of entries.</summary>
public interface IEntryGridAdapterModel<T>
    where T : IEntryViewModel
{
    /// <summary>Whether there is a list to show.</summary>
    IReadOnlyReactiveProperty<bool> IsActivated { get; }

    /// <summary>A new property each time the screen is shown.</summary>
    IReadOnlyReactiveProperty<IReadOnlyList<T>> PanelEntries { get; }

    /// <summary>The entry to select for keys and gamepad.</summary>
    IReadOnlyReactiveProperty<T?> FocusedEntry { get; }

    /// <summary>The index of the entry to scroll to; -1 for none.</summary>
    IReadOnlyReactiveProperty<int> FocusedCell { get; }
}
