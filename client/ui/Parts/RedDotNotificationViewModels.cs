using Borvane.Client.Progression;

namespace Borvane.Client.Ui;

/// <summary>Something that gets a red dot until the player has looked at it.</summary>
public interface IRedDotNotificationViewModel
{
    IReadOnlyReactiveProperty<bool> Viewed { get; }
}

/// <summary>
/// An item that is new until the player has looked at it, which is saved. The view model can be reused for another item.
/// </summary>
public sealed class RedDotNotificationItemViewModel : IRedDotNotificationViewModel
{
    private readonly ReactiveProperty<bool> itemViewed = new();

    public enum Category
    {
        InventoryItems = 0,
    }

    public string AssetId { get; private set; } = "";

    public IReadOnlyReactiveProperty<bool> Viewed => itemViewed;

    public ReactiveCommand ViewedCommand { get; } = new();

    /// <summary>The key under which the viewed items are saved.</summary>
    public static string GetCategoryKey(Category category) => category switch
    {
        Category.InventoryItems => "viewed_inventory_items",
        _ => throw new ArgumentOutOfRangeException(nameof(category), category, null),
    };

    public void Initialize(Category category, string assetId, CompositeDisposable disposables)
    {
        AssetId = assetId;
        var key = GetCategoryKey(category);
        var player = ServiceLocator.Resolve<IPlayerSessionModel>();
        itemViewed.Value = player.GetItemViewed(key, assetId);
        ViewedCommand.Listen(this, disposables, _ =>
        {
            itemViewed.Value = true;
            player.SetItemViewed(key, assetId);
        });
    }
}

/// <summary>
/// Items that share a dot, such as those behind a tab. The dot disappears when the player has looked at all of them.
/// </summary>
public sealed class RedDotNotificationGroupViewModel : IRedDotNotificationViewModel
{
    private readonly ReactiveProperty<bool> viewed = new();

    public IReadOnlyReactiveProperty<bool> Viewed => viewed;

    public void Initialize(CompositeDisposable disposables, IReadOnlyList<IRedDotNotificationViewModel>? viewModels)
    {
        var left = viewModels?.Count(each => !each.Viewed.Value) ?? 0;
        viewed.Value = left == 0;
        foreach (var viewModel in viewModels ?? [])
        {
            viewModel.Viewed.Skip(1).Listen(this, disposables, isViewed =>
            {
                left += isViewed ? -1 : 1;
                viewed.Value = left == 0;
            });
        }
    }
}
