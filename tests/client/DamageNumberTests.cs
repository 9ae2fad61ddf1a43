using Borvane.Client.Match.Hud;
using Borvane.Game.Character;

namespace Borvane.Tests.Client;

public sealed class DamageNumberTests : IDisposable
{
    private static readonly Vector3 Here = new(0, 0, -26);

    private readonly GameMatch match = new(clients: 2);
    private readonly PlayerEntity own;
    private readonly PlayerEntity other;
    private readonly TextIndicatorSpawner spawner;

    public DamageNumberTests()
    {
        own = match.Play(0);
        other = match.On(0, match.Play(1));
        match.Place(own, Here);
        match.Place(other, Here + new Vector3(4, 0, 0));
        match.Run(2);
        spawner = match.Clients[0].Run(() => match.Clients[0].Scenes.FindComponent<TextIndicatorSpawner>()!);
    }

    private IEnumerable<string> Shown => spawner.ParentRectArea.Object.Children
        .Where(number => number.IsActive)
        .Select(number => number.Get<TextIndicatorAnimation>()!)
        .Select(number => $"{number.Type} {number.Text}");

    public void Dispose() => match.Dispose();

    [Theory]
    [InlineData("half a point above an even number", 12.5f, 1, 0, "NormalTarget 12")]
    [InlineData("half a point below an even number", 13.5f, 1, 0, "NormalTarget 14")]
    [InlineData("a hit on armour", 30, 1, 10, "Armour 30")]
    [InlineData("a critical hit on armour", 30, 2, 10, "Critical 30")]
    [InlineData("no damage", 0, 1, 0, "NormalTarget 0")]
    public void A_hit_shows_its_damage(string hit, float damage, float multiplier, float armour, string expected)
    {
        Hit(other, damage, multiplier, armour);
        match.Run(0.2);
        Assert.True(Shown.SequenceEqual([expected]), $"{hit}: {string.Join(", ", Shown)}");
        match.Run(1);
        Assert.Empty(Shown);
    }

    [Fact]
    public void Damage_to_the_player_s_own_character_looks_different()
    {
        Hit(own, 12);
        match.Run(0.2);
        Assert.Equal(["NormalSelf 12"], Shown);
    }

    [Fact]
    public void Waiting_numbers_are_dropped_when_their_character_dies()
    {
        for (var i = 1; i <= 9; i++)
            Hit(other, i);

        match.Run(0.2);
        Assert.Equal(["NormalTarget 1", "NormalTarget 2"], Shown);

        match.Server.Run(() => match.OnServer(other).ServerCmdKillSelf());
        match.RunUntil(() => !other.IsAlive.Value);
        match.Run(0.4);
        Assert.Equal("NormalTarget 1", Shown.Last());
        match.Run(1);
        Assert.Empty(Shown);
    }

    [Fact]
    public void Dead_players_see_no_damage_numbers()
    {
        match.Server.Run(() => match.OnServer(own).ServerCmdKillSelf());
        match.RunUntil(() => !own.IsAlive.Value);
        Hit(other, 10);
        match.Run(0.3);
        Assert.Empty(Shown);
    }

    private void Hit(PlayerEntity target, float damage, float multiplier = 1, float armour = 0) => match.Clients[0].Run(() =>
        spawner.DamageEvent.TriggerClient(new()
        {
            Damage = damage,
            CriticalMultiplier = multiplier,
            Target = target.ServerAbilitySystemCharacter,
            Source = own.ServerAbilitySystemCharacter,
            ArmourDamage = armour,
            HealthDamage = damage - armour,
            AbilityId = "",
        }));
}
