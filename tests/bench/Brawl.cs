using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using Borvane.Tests;
using WQZ;

namespace Borvane.Bench;

/// <summary>
/// Players who run around the village, some of them firing at their neighbours. They neither die nor run out of ammunition.
/// </summary>
internal sealed class Brawl(IReadOnlyList<PlayerEntity> players)
{
    private const int FramesBetween = 12;

    private readonly Random random = new(1);

    public static PlayerEntity[] Join(GameMatch match, int players) => [.. Enumerable.Range(0, players).Select(client => match.Play(client))];

    /// <summary>To be called before each frame.</summary>
    public void Steer(World server, int frame, int shooters)
    {
        if (frame % FramesBetween != 0)
            return;

        var isPulled = frame % (2 * FramesBetween) == 0;
        for (var i = 0; i < players.Count; i++)
        {
            var input = players[i].PlayerInput;
            var move = random.Next(8) == 0 || input.GetMovementInput() == Vector2.Zero
                ? Vector2.Normalize(new(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f))
                : input.GetMovementInput();
            var target = players[(i + 1) % players.Count].Position;
            input.Set(move, target, isPulled && i < shooters ? CharacterActions.Attack : CharacterActions.None);
        }

        if (shooters > 0)
            Refresh(server);
    }

    public static void RefreshDue(World server, int frame)
    {
        if (frame % FramesBetween == 0)
            Refresh(server);
    }

    private static void Refresh(World server) => server.Run(() =>
    {
        foreach (var player in ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances)
        {
            if (!player.IsHumanPlayer)
                continue;

            player.SetAttributeValue(player.AmmoAttribute, player.MaxAmmo.Value);
            player.SetAttributeValue(player.HealthAttribute, player.MaxHealth.Value);
        }
    });
}
