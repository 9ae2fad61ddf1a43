using Borvane.Client.Inventory;
using Borvane.Client.Ui;

namespace Borvane.Client.Heroes;

/// <summary>Shows the roster.</summary>
public sealed class HeroRosterView : PanelView<HeroRosterViewModel>
{
    public required Button GetMoreButton { get; init; }

    public required Button GoToMarqvaleCollectionButton { get; init; }

    public required Widget LoadingIndicator { get; init; }

    public required HeroRosterGridAdapter Heroes { get; init; }

    protected override SceneObject DefaultSelectable => World.Selection.Selected ?? base.DefaultSelectable;

    protected override void Created()
    {
        base.Created();
        WhenInteractable(_ =>
        {
            // The back button shouldn't be selected at first.
            if (Heroes.IsAwaited || World.Selection.Selected == DefaultControl.Object)
                Heroes.SelectShown();
        });
        WhenActivated((roster, group) =>
        {
            roster.OpenShopUrl.BindTo(GetMoreButton).AddTo(group);
            roster.GoToMarqvaleUrl.BindTo(GoToMarqvaleCollectionButton).AddTo(group);
            roster.IsLoading.Listen(this, group, isLoading => LoadingIndicator.Object.IsActive = isLoading);
        });
    }
}

/// <summary>Shows the heroes in a grid.</summary>
public sealed class HeroRosterGridAdapter : AbstractInventoryGridAdapter<HeroRosterViewModel>
{
    protected override Vector2 CellSize => new(160, 170);

    protected override float Gap => 16;

    protected override bool HasPlate => false;

    protected override InventoryItemView Make(Widget into) => into.AddHeroView(CellSize);
}
