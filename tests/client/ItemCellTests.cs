using Borvane.Client.Inventory;
using Borvane.Engine;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;
using static Borvane.Client.Inventory.InventoryItemViewModel;

namespace Borvane.Tests.Client;

/// <summary>The cell that shows an item in all lists.</summary>
public sealed class ItemCellTests : IDisposable
{
    private readonly World world = new(new WorldOptions { Content = GameContent.All });

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(QuantityFormat.None, 1234, 0, 0, "1,234")]
    [InlineData(QuantityFormat.XPrefix, 123456789, 0, 0, "x123,456,789")]
    [InlineData(QuantityFormat.ReplaceWithPercentage, 0, 0, 12.5f, "12.50%")]
    [InlineData(QuantityFormat.QuantityOverTargetQuantity, 3, 10, 0, "3/10")]
    [InlineData(QuantityFormat.TargetQuantityOverQuantity, 3, 10, 0, "10/3")]
    [InlineData(QuantityFormat.QuantityToTargetQuantity, 3, 10, 0, "3 ~ 10")]
    [InlineData((QuantityFormat)9, 3, 10, 0, "")]
    public void The_text_on_a_cell_follows_its_format(QuantityFormat format, uint quantity, uint target, float percentage, string text) =>
        Assert.Equal(text, Cell("part_coolant_rare", format, quantity, target, percentage).GetQuantityText());

    [Fact]
    public void A_cell_shows_the_quantity_and_the_odds()
    {
        var view = world.Run(() => world.Place(new SceneObject("screen")).Add(new ScreenRoot()).AddItemView());
        Assert.Equal("x2", Shown("part_coolant_rare", QuantityFormat.XPrefix));
        Assert.Equal("50.00%", Shown("gadget_grenade_rainbow_legendary", QuantityFormat.ReplaceWithPercentage));
        Assert.Equal("x250.00%", Shown("part_coolant_rare", QuantityFormat.XPrefix, 50));

        string Shown(string item, QuantityFormat format, float percentage = 0)
        {
            world.Run(() => view.UpdateView(Cell(item, format, 2, 0, format == QuantityFormat.ReplaceWithPercentage ? 50 : percentage)));
            var labels = new List<Label>();
            view.Object.CollectInChildren(labels);
            return string.Concat(labels.Select(label => label.Text));
        }
    }

    [Fact]
    public void A_double_click_counts_once()
    {
        var cell = Cell("part_coolant_rare", QuantityFormat.None, 1);
        var clicks = 0;
        world.Run(() => cell.SetOnClicked(_ => clicks++));
        foreach (var pause in new[] { 0, 0.5, 0.7 })
        {
            world.Step(pause);
            world.Run(() => cell.ClickCommand.Execute());
        }

        Assert.Equal(2, clicks);
    }

    [Fact]
    public void The_size_of_cells_depends_on_their_number()
    {
        var views = world.Run(() =>
        {
            var row = world.Place(new SceneObject("screen")).Add(new ScreenRoot()).Add(new Row());
            var group = row.Object.Add(new InventoryItemViewLayoutGroup
            {
                LayoutElementSettings = [new(1, 3, new(200)), new(4, 8, new(150))],
                IgnoreItemTypes = [CollectionType.Gadget],
            });
            InventoryItemViewModel[] cells =
            [
                .. new[] { "part_coolant_rare", "gadget_grenade_default", "part_shells", "gadget_grenade_default", "part_coolant_uncommon" }
                    .Select(item => Cell(item, QuantityFormat.None, 1)),
            ];
            group.UpdateInstances(cells[..1], default);
            group.UpdateInstances(cells, default);
            return group.Views;
        });

        Assert.Equal(
            ["part_coolant_rare", "part_shells", "part_coolant_uncommon"],
            views.Select(view => view.InventoryItemViewModel!.ItemData!.Id["id_item_".Length..]));
        Assert.All(views, view => Assert.Equal((150, 150), (view.Cell.Button.Width.Pixels, view.Cell.Button.Height.Pixels)));
        Assert.Equal([0, 1, 2], views.Select(view => view.Object.Parent!.Children.ToList().IndexOf(view.Object)));
    }

    private InventoryItemViewModel Cell(string item, QuantityFormat format, uint quantity, uint target = 0, float percentage = 0) => world.Run(() =>
    {
        var cell = new InventoryItemViewModel();
        var kind = world.Assets.All<ItemData>().First(data => data.Id == "id_item_" + item);
        cell.SetItem(null, kind, format, quantity, target, percentage, world.Assets.All<ItemRarityClientRepository>().Single());
        return cell;
    });
}
