using Borvane.Game.Abilities;
using Borvane.Game.Combat;

namespace Borvane.Tests.Client;

public sealed class FallReadoutTests
{
    [Fact]
    public void The_fallen_read_who_brought_them_down()
    {
        using var match = new GameMatch(clients: 2);
        var (own, other) = (match.Play(0), match.Play(1));
        match.Run(2);
        var (fallen, winner) = (match.OnServer(own), match.OnServer(other));
        match.Server.Run(() =>
        {
            fallen.Settings.DamageEvent.TriggerDamage(500, 1, fallen.AbilitySystemCharacter, winner.AbilitySystemCharacter, null, 0, 500);
            fallen.AttributeComponent.SetAttributeBaseValue(match.Server.Assets.Get<AttributeScriptableObject>("Health"), 0);
        });

        match.RunUntil(() => Array.Exists(match.Clients[0].View.Screen.Lines.ToArray(), line => line.Text == "Eliminated by Player 2"));
    }
}
