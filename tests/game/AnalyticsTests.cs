using Borvane.Game.Abilities;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class AnalyticsTests
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 There = new(8, 0, -26);

    [Fact]
    public void The_server_counts_every_use_of_an_ability_once_and_who_evades_is_hurt_and_falls()
    {
        using var match = new GameMatch(clients: 1, bots: 1);
        var notes = new Notes();
        match.Server.Run(() => ServiceLocator.Register<ServerAnalyticService>(notes));
        var bot = match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Single());
        bot.Get<BotMind>()!.IsEnabled = false;
        var own = match.Play(0);
        match.Place(own, Here);
        match.Run(30);

        foreach (var ability in (CharacterActions[])[CharacterActions.GadgetAbility, CharacterActions.HeroAbility, CharacterActions.SupportAbility])
        {
            own.PlayerInput.Set(Vector2.Zero, Here - Vector3.UnitZ * 8, ability);
            match.Run(0.3);
            own.PlayerInput.Set(Vector2.Zero, Here - Vector3.UnitZ * 8, CharacterActions.None);
            match.Run(2);
        }

        // No aircraft comes yet, and what was not done does not count.
        Assert.Equal([AbilityType.GadgetAbility, AbilityType.HeroAbility], notes.Uses);

        match.Place(own, Here);
        match.Place(bot, There);
        match.Run(1);
        match.Server.Run(() => bot.AbilitySystemCharacter.ApplyOwn(match.Server.Assets.Get<DodgeRollAbilityScriptableObject>("dodge_roll").OnCastGameplayEffect));
        match.Pull(own, There);
        match.Run(0.2);
        Assert.Equal([bot], notes.Evasions);
        Assert.Empty(notes.Blows);

        while (bot.IsAlive.Value)
            match.Pull(own, There);

        Assert.All(notes.Blows, blow => Assert.Equal((own.ObjectId, bot.ObjectId), (blow.Source!.ObjectId, blow.Target!.ObjectId)));
        Assert.Equal([notes.Blows[^1]], notes.Deaths);
        Assert.Empty(match.Troubles);
    }

    private sealed class Notes : ServerAnalyticService
    {
        public List<AbilityType> Uses { get; } = [];

        public List<DamageEventContext> Blows { get; } = [];

        public List<DamageEventContext> Deaths { get; } = [];

        public List<PlayerEntity> Evasions { get; } = [];

        public override void StartMatch()
        {
        }

        public override void EndMatch()
        {
        }

        public override void RecordLastHeldWeapon(PlayerEntity playerEntity)
        {
        }

        public override void IncreaseAbilityUsedCount(PlayerEntity playerEntity, AbilityType abilityType) => Uses.Add(abilityType);

        public override void RegisterDamageEvent(DamageEventContext context) => Blows.Add(context);

        public override void RegisterKillEvent(DamageEventContext context) => Deaths.Add(context);

        public override void RegisterEvadeProjectileEvent(PlayerEntity playerEntity) => Evasions.Add(playerEntity);

        public override void RegisterCollectible(string collectible)
        {
        }

        public override void CollectibleSpawn(string collectible, string location)
        {
        }

        public override void CollectibleCollected(string collectible, string location)
        {
        }
    }
}
