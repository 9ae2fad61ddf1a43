namespace Borvane.Game.Character;

/// <summary>The volume inside a building. Several may belong to one interior.</summary>
public sealed class InteriorTrigger : Component
{
    public int Id { get; init; }
}
