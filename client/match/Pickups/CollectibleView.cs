using Borvane.Game.Core;
using Borvane.Game.Items;
using WQZ.Audio;

namespace Borvane.Client.Match.Pickups;

/// <summary>Shows a pickup. It bursts into sparks and plays a sound when a character collects it.</summary>
public sealed class CollectibleView : Component, ILinkedSceneObject
{
    public required Color Color { get; init; }

    public required AudioPlayerScriptableObject OnCollectedSfx { get; init; }

    public void Register(NetworkComponent component)
    {
        var thing = (Collectible)component;
        thing.OnCollected += () =>
        {
            Burst(thing.Position);
            OnCollectedSfx.Play(thing.Position);
        };
    }

    private void Burst(Vector3 place) => World.View.Sparks.Throw(place + new Vector3(0, 0.5f, 0), Vector3.UnitY, new()
    {
        Count = 14,
        Color = Color,
        EndColor = Color.WithOpacity(0),
        Cone = 75,
        Speed = new(1.5f, 4.5f),
        Fall = 5,
    });
}
