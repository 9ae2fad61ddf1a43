using Borvane.Engine;
using Borvane.Game.Core;
using WQZ.Utility.DropTable;

namespace Borvane.Tests.Content;

public sealed class ContentTests
{
    private static readonly AssetCatalogue Content = new(
        new AssetTypes(typeof(ItemData).Assembly, typeof(DropTableCollection).Assembly),
        ContentFile.In(ContentFile.FindFolder()));

    [Fact]
    public void Every_file_can_be_read() => Assert.Empty(string.Join('\n', Content.Check([])));
}
