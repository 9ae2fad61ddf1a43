using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class CharacterLifeTests
{
    private const int Lives = 100;
    private static readonly Vector3 Arena = new(0, 0, -26);

    [Fact]
    public void A_hundred_lives_of_pooled_characters_all_start_the_same()
    {
        using var match = new GameMatch(clients: 1, bots: 16);
        var bodies = new HashSet<PlayerEntity>();
        var beginnings = new List<(string Server, string Client)>();
        match.Server.Run(() =>
        {
            var bots = ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch;
            bots.Added.Subscribe(added => match.Server.After(0.5).Subscribe(_ => Begin(added.Value)));
            foreach (var bot in bots)
                bot.Position = Arena;
        });
        match.RunUntil(() => beginnings.Count >= Lives, atMost: 600);

        Assert.Equal(
            "health 1, armour 0.5, kills 0, killer , won False, weapons 2, effects CooldownGadget CooldownHero CooldownSupport DisableFiring Invincible SpawningIn",
            beginnings[0].Server);
        Assert.All(beginnings, beginning => Assert.Equal((beginnings[0].Server, beginnings[0].Server), beginning));
        Assert.InRange(bodies.Count, 1, 32);
        Assert.Empty(match.Errors);

        // Moves the character to where the others fight, so that a lot happens in its life.
        void Begin(PlayerEntity character)
        {
            bodies.Add(character);
            beginnings.Add((Describe(match.Server, character), Describe(match.Clients[0], match.On(0, character))));
            character.Position = Arena + new Vector3(match.Server.Random.Range(-4f, 4f), 0, match.Server.Random.Range(-4f, 4f));
        }
    }

    /// <summary>
    /// Describes all state that could be left from an earlier life, except for what depends on the current weapon or on
    /// attackers.
    /// </summary>
    private static string Describe(World world, PlayerEntity character) => world.Run(() => string.Join(
        ", ",
        $"health {character.Health.Value / character.MaxHealth.Value}",
        $"armour {character.Armour.Value / character.MaxArmour.Value}",
        $"kills {character.KillCount.Value}",
        $"killer {character.KillerData.Value}",
        $"won {character.HasVictory.Value}",
        $"weapons {character.CharacterInventory.Inventory.Count}",
        $"effects {string.Join(' ', character.AbilitySystemCharacter.GrantedGameplayTags
            .Select(tag => tag.AssetName)
            .Except(["Reloading", "SwitchingWeapon", "DisableWeaponSwap", "PickingUpWeapon", "KnockedBack", "Stunned"])
            .Order())}"));
}
