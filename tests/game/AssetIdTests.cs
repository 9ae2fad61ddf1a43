using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Tests.Game;

public sealed class AssetIdTests
{
    [Theory]
    [InlineData("Hero", 12ul, "hero/12")]
    [InlineData(" Hero ", 12ul, "hero /12")]
    [InlineData(null, 12ul, "/12")]
    public void An_owned_item_has_a_text_id(string? address, ulong token, string text) =>
        Assert.Equal(text, new InventoryItemId { CollectionAddress = address, TokenId = token }.Id);

    [Theory]
    [InlineData("Hero/12", "hero", 12ul)]
    [InlineData("/5", "", 5ul)]
    [InlineData(" Hero / +7 ", " hero ", 7ul)]
    [InlineData("hero/18446744073709551615", "hero", ulong.MaxValue)]
    public void An_item_id_is_parsed_from_its_text(string text, string address, ulong token) =>
        Assert.Equal(new AssetId { CollectionAddress = address, TokenId = token, IsOnChain = true }, AssetIdUtils.FromStringId(text, isOnChain: true));

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("hero")]
    [InlineData("hero/")]
    [InlineData("hero/x")]
    [InlineData("hero/-1")]
    [InlineData("hero/12/3")]
    [InlineData("hero/18446744073709551616")]
    public void An_invalid_id_gives_no_item(string? text) =>
        Assert.Same(AssetIdUtils.EmptyInstance, AssetIdUtils.FromStringId(text, isOnChain: true));

    [Fact]
    public void Owned_items_are_compared_by_value()
    {
        var stats = new Borvane.Game.Abilities.AttributeValue[2];
        var hero = new InventoryItemCharacter { InventoryItemId = new() { CollectionAddress = "hero", TokenId = 1 }, Quantity = 1, DynamicAttributes = stats };

        Assert.Equal(hero, hero with { InventoryItemId = new() { CollectionAddress = "hero", TokenId = 1 } });
        Assert.NotEqual(hero, hero with { DynamicAttributes = [.. stats] });
        Assert.NotEqual(hero, hero with { HostId = "hero/2" });
        Assert.Equal("InventoryItemParts { InventoryItemId = InventoryItemId { CollectionAddress = parts, TokenId = 3, Id = parts/3 }, Quantity = 2, "
            + "TokenFungibility = Fungible, ItemData = , IsEquipped = False, HostId = , PartsData =  }",
            new InventoryItemParts { InventoryItemId = new() { CollectionAddress = "parts", TokenId = 3 }, Quantity = 2 }.ToString());
    }
}
