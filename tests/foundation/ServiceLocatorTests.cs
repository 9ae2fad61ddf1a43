using Borvane.Engine;
using WQZ;

namespace Borvane.Tests.Foundation;

public sealed class ServiceLocatorTests
{
    [Fact]
    public void A_service_is_found_by_its_registered_type()
    {
        using var world = new World();
        world.Run(() =>
        {
            ServiceLocator.Register<IComparable>("one");
            ServiceLocator.Register<IComparable>("two");

            Assert.Equal("two", ServiceLocator.Resolve<IComparable>());
            Assert.False(ServiceLocator.TryResolve<string>(out _));
            Assert.Throws<KeyNotFoundException>(ServiceLocator.Resolve<string>);

            ServiceLocator.Register<string?>(null);
            Assert.True(ServiceLocator.TryResolve<string>(out var nothing));
            Assert.Null(nothing);

            ServiceLocator.Unregister<string>();
            ServiceLocator.Unregister<string>();
            Assert.False(ServiceLocator.Exists<string>());
            Assert.True(ServiceLocator.Exists<IComparable>());
        });
    }
}
