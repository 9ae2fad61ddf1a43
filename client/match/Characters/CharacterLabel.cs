using Borvane.Game.Character;

namespace Borvane.Client.Match.Characters;

/// <summary>A character's name, health and armour above its head, for whom the player can see well enough.</summary>
public sealed class CharacterLabel : Component
{
    private static readonly Color Own = Color.Hex(0x6BE36B);
    private static readonly Color Other = Color.Hex(0xFF5D4D);

    private readonly Vanishing lostHealth = new();
    private readonly Vanishing lostArmour = new();
    private PlayerEntity player = null!;

    public required WorldText Name { get; init; }

    public required WorldBar Health { get; init; }

    public required WorldBar Armour { get; init; }

    /// <summary>Below a character's root, above what turns with it.</summary>
    public static void AddTo(SceneObject character)
    {
        var label = character.AddChild("label");
        label.Add(new CharacterLabel
        {
            Name = label.Add(new WorldText { Lift = 35, Size = 14 }),
            Health = label.Add(new WorldBar { Lift = 16, Size = new(58, 7), Parts = 4 }),
            Armour = label.Add(new WorldBar { Lift = 26, Size = new(58, 4), Color = Color.Hex(0x5CC8FF) }),
        });
    }

    protected override void Created()
    {
        player = Object.GetInParents<PlayerEntity>()!;
        player.PlayerName.Listen(this, name => Name.Text = name ?? "");
        player.CharacterVisibility.AddItemToHudVisualTarget(Object);
    }

    protected override void LateUpdate()
    {
        var tracked = ServiceLocator.TryResolve<PlayerManager>(out var players) ? players.PlayedOrWatched : null;
        var isShown = tracked is not null
            && player.IsAlive.Value
            && player.MaxHealth.Value > 0
            && (tracked == player || Vector3.DistanceSquared(tracked.Position, player.Position) <= Game.Core.Constants.VISUAL_CULL_DISTANCE_SQUARE);
        Name.IsEnabled = Health.IsEnabled = isShown;
        Armour.IsEnabled = isShown && player.Armour.Value > 0;
        if (!isShown)
            return;

        Position = player.GraphicalObject.Position;
        Health.Color = tracked!.IsFriendly(player) ? Own : Other;
        Health.Filled = player.HealthPercentage;
        Armour.Filled = player.ArmourPercentage;
        Health.Lost = lostHealth.Follow(Health.Filled, World.Clock.Delta);
        Armour.Lost = lostArmour.Follow(Armour.Filled, World.Clock.Delta);
    }
}
