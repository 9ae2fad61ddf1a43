using Borvane.Game.Core;
using Borvane.Game.Items;

namespace Borvane.Client.Pickups;

/// <summary>Something that lies about, as a player sees it. It bursts into light as somebody picks it up.</summary>
public sealed class CollectibleView : Component, ILinkedSceneObject
{
    private Collectible collectible = null!;

    public required Color Color { get; init; }

    public void Register(NetworkComponent component)
    {
        collectible = (Collectible)component;
        collectible.OnCollected += Burst;
    }

    private void Burst() => World.View.Sparks.Throw(collectible.Position + new Vector3(0, 0.5f, 0), Vector3.UnitY, new()
    {
        Count = 14,
        Color = Color,
        EndColor = Color.WithOpacity(0),
        Cone = 75,
        Speed = new(1.5f, 4.5f),
        Fall = 5,
    });
}
