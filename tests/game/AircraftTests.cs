using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class AircraftTests : IDisposable
{
    // Open ground in the middle of the village, and a house beside it.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 Indoors = new(9, 0, -18);

    private readonly GameMatch match = new(clients: 2, new LinkConditions(RoundTrip: 150, Loss: 0.05));
    private readonly PlayerEntity caller;
    private readonly PlayerEntity enemy;

    public AircraftTests()
    {
        caller = match.Play(0);
        enemy = match.Play(1);
        match.Place(caller, Here);
        match.Place(enemy, Here + new Vector3(7, 0, 0));
        match.Run(15);
    }

    /// <summary>Whether the caller's client says that the aircraft can be called.</summary>
    private bool CanCall => match.Clients[0].Run(() => caller.AbilityManager.GetAbilitySpec(AbilityType.SupportAbility)!.Value!.CanActivateAbility());

    /// <summary>Seconds from when the aircraft turns away until it is out of sight.</summary>
    private const double Departure = 2.5;

    private float Zoom => caller.GetAttributeValue(match.Clients[0].Assets.Get<AttributeScriptableObject>("Zoom"));

    public void Dispose() => match.Dispose();

    [Fact]
    public void The_aircraft_comes_once_fights_for_its_caller_leaves_and_never_jumps()
    {
        var zoom = Zoom;
        GiveKills(3);
        match.Tap(0, Key.F);
        List<AircraftState>[] seen = [[], []];
        Vector3?[] places = [null, null];
        var leap = 0f;
        var killer = default(string);
        var author = default(PlayerEntity);
        match.Clients[1].Assets.Get<DamageEvent>("damage_event").OnClientTrigger += hit => author = PlayerEntity.AuthorOf(hit.Source);
        var shotsLeft = 0;
        match.RunUntil(() =>
        {
            for (var client = 0; client < 2; client++)
            {
                var aircraft = Find(client);
                if (aircraft is not null && !seen[client].Contains(aircraft.CurrentState.Value))
                    seen[client].Add(aircraft.CurrentState.Value);

                if (aircraft is not null && places[client] is { } before)
                    leap = MathF.Max(leap, Vector3.Distance(before, aircraft.Position));

                places[client] = aircraft?.Position;
                shotsLeft = aircraft?.Get<ProjectileManager>()!.Count ?? shotsLeft;
            }

            killer ??= enemy.KillerData.Value?.PlayerName;
            return seen[0].Count == 3 && places is [null, null];
        }, atMost: 30);

        Assert.All(seen, states => Assert.Equal([AircraftState.SpawnIn, AircraftState.Active, AircraftState.SpawnOut], states));
        Assert.InRange(leap, 0.05f, 0.2f);
        Assert.Equal(caller.PlayerName.Value, killer);
        Assert.Equal(match.On(1, caller), author);
        Assert.Equal(0, shotsLeft);
        Assert.Equal(zoom, Zoom);

        match.Tap(0, Key.F);
        match.Run(1);
        Assert.Null(Find(1));
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void The_aircraft_disappears_when_its_caller_leaves_the_match()
    {
        GiveKills(3);
        match.Tap(0, Key.F);
        match.RunUntil(() => Find(1)?.CurrentState.Value == AircraftState.Active);
        Assert.Equal(0, Smoke());
        match.Clients[0].Run(() => NetworkManager.Instance!.Client.Stop());
        match.Run(0.5);

        Assert.Null(Find(1));
        Assert.NotEqual(0, Smoke());
        Assert.Empty(match.Server.Run(() => ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Instances));
        Assert.Empty(match.Errors);
    }

    [Theory]
    [InlineData(AircraftState.SpawnIn)]
    [InlineData(AircraftState.Active)]
    public void The_aircraft_flies_off_when_its_caller_dies(AircraftState during)
    {
        GiveKills(3);
        match.Tap(0, Key.F);
        match.RunUntil(() => Find(1)?.CurrentState.Value == during);
        match.Server.Run(match.OnServer(caller).ServerCmdKillSelf);
        match.RunUntil(() => Find(1)?.CurrentState.Value == AircraftState.SpawnOut);
        var begin = match.Time;
        match.RunUntil(() => Find(1) is null);

        Assert.InRange(match.Time - begin, Departure - 0.2, Departure + 0.2);
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void The_aircraft_can_not_be_called_after_the_match()
    {
        GiveKills(3);
        Assert.True(CanCall);
        match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().MatchState.Value = ServerMatchState.EndGame);
        Assert.False(match.Server.Run(() => match.OnServer(caller).AbilityManager.GetAbilitySpec(AbilityType.SupportAbility)!.Value!.CanActivateAbility()));
    }

    [Fact]
    public void Players_under_a_roof_are_safe_from_the_aircraft_and_can_not_call_it()
    {
        GiveKills(2);
        Assert.False(CanCall);
        GiveKills(3);
        Assert.True(CanCall);
        match.Place(caller, Indoors);
        match.Run(0.5);
        Assert.False(CanCall);

        match.Place(caller, Here);
        match.Place(enemy, Indoors);
        match.Run(0.5);
        var strength = enemy.Health.Value + enemy.Armour.Value;
        match.Tap(0, Key.F);
        match.RunUntil(() => Find(1)?.CurrentState.Value == AircraftState.SpawnOut, atMost: 25);
        Assert.Equal(strength, enemy.Health.Value + enemy.Armour.Value);
    }

    [Fact]
    public void A_template_that_is_no_aircraft_is_removed_at_once()
    {
        var zoom = Zoom;
        match.Server.Run(() => typeof(SummonAircraftAbilityScriptableObject)
            .GetProperty(nameof(SummonAircraftAbilityScriptableObject.NetworkPrefab))!
            .SetValue(match.Server.Assets.Get<SummonAircraftAbilityScriptableObject>("aircraft"), CharacterTemplates.Spectator));
        GiveKills(3);
        match.Tap(0, Key.F);
        match.Run(1);

        Assert.Contains(match.Errors, trouble => trouble.Contains("is not an aircraft"));
        Assert.Empty(match.Clients[1].Run(() => ServiceLocator.Resolve<MatchSessionModel>().SpectatorsInMatch));
        Assert.Equal(zoom, Zoom);
        Assert.True(CanCall);
    }

    [Fact]
    public void Bots_call_the_aircraft_too()
    {
        using var bots = new GameMatch(clients: 0, bots: 8);
        bots.Run(16);
        bots.RunUntil(() => bots.Server.Run(() =>
        {
            foreach (var bot in ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances)
                bot.SetAttributeValue(bot.Settings.KillCount, 3);

            return ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Instances.Count > 1;
        }), atMost: 60);
        bots.Run(30);
        Assert.Empty(bots.Errors);
    }

    private void GiveKills(int kills)
    {
        match.Server.Run(() => match.OnServer(caller).SetAttributeValue(match.OnServer(caller).Settings.KillCount, kills));
        match.Run(0.5);
    }

    private AircraftEntity? Find(int client) =>
        match.Clients[client].Run(() => ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Instances.SingleOrDefault());

    /// <summary>Returns the number of smoke particles above the roofs that the other player sees.</summary>
    private int Smoke()
    {
        var count = 0;
        foreach (var spark in match.Clients[1].View.Sparks.All)
            count += spark.Age < spark.Seconds && spark.Position.Y > 5 ? 1 : 0;

        return count;
    }
}
