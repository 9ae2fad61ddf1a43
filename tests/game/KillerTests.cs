using Borvane.Game.Abilities;

namespace Borvane.Tests.Game;

public sealed class KillerTests
{
    [Fact]
    public void A_client_gets_the_killer_of_its_player_which_is_reset_in_the_next_life()
    {
        using var match = new GameMatch(clients: 2);
        var own = match.Play(0);
        var other = match.Play(1);
        match.Run(2);
        var fallen = match.OnServer(own);
        var winner = match.OnServer(other);
        match.Server.Run(() =>
        {
            fallen.Settings.DamageEvent.TriggerDamage(500, 1, fallen.AbilitySystemCharacter, winner.AbilitySystemCharacter, null, 0, 500);
            fallen.AttributeComponent.SetAttributeBaseValue(match.Server.Assets.Get<AttributeScriptableObject>("Health"), 0);
        });

        match.RunUntil(() => own.KillerData.Value?.PlayerName == "Player 2");

        // A player who dies without an attacker in the next life has no killer.
        match.RunUntil(() => !own.IsSpawned);
        var next = match.Play(0);
        match.Run(2);
        match.Server.Run(match.OnServer(next).ServerCmdKillSelf);
        match.RunUntil(() => !next.IsAlive.Value);
        match.Run(0.2);
        Assert.Null(next.KillerData.Value?.PlayerName);
    }
}
