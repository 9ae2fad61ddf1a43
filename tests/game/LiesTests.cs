using System.Reflection;
using Borvane.Game.Abilities;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>Players whose program lies to the match server.</summary>
public sealed class LiesTests : IDisposable
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 There = new(6, 0, -26);

    private static readonly Dictionary<string, Lie> Lies = new()
    {
        ["I run ten times as fast"] = (ref InputData record, ref ViewTick _) => record.Speed *= 10,
        ["I run backwards in time"] = (ref InputData record, ref ViewTick _) => record.Speed = -1000,
        ["My legs are long"] = (ref InputData record, ref ViewTick _) => record.MoveHorizontal = 1000,
    };

    private readonly GameMatch match = new(clients: 0, bots: 1);
    private readonly PlayerEntity liar;
    private Lie? lie;

    public LiesTests()
    {
        var client = match.AddClient();
        client.Run(() =>
        {
            var roads = ServiceLocator.Resolve<TransportSet>();
            var honest = roads.Datagram;
            roads.Datagram = () => new CrookedRoad(honest(), () => lie);
        });
        liar = match.Play(0);
        match.Place(liar, Here);
        match.Run(3);
    }

    public static TheoryData<string> Runners => [.. Lies.Keys];

    private PlayerEntity Truth => match.OnServer(liar);

    public void Dispose() => match.Dispose();

    [Theory]
    [MemberData(nameof(Runners))]
    public void Nobody_runs_faster_by_saying_so(string claim)
    {
        lie = Lies[claim];
        liar.PlayerInput.Set(Vector2.UnitX, Here + Vector3.UnitX * 20, CharacterActions.None);
        match.Run(1);

        Assert.InRange(Vector3.Distance(Here, Truth.Position), 0, Truth.CharacterControl.MoveSpeed * 1.1f);
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    public void Who_sends_what_is_no_number_is_sent_away(float rubbish)
    {
        lie = (ref InputData record, ref ViewTick _) => record.AimHorizontal = rubbish;
        match.Run(1);

        Assert.Empty(match.Server.Run(() => NetworkManager.Instance!.Server.Clients));
    }

    [Fact]
    public void Nobody_runs_faster_by_a_faster_clock()
    {
        liar.PlayerInput.Set(Vector2.UnitX, Here + Vector3.UnitX * 20, CharacterActions.None);
        for (var frame = 0; frame < 60; frame++)
        {
            match.Step();
            match.Clients[0].Step(1 / 30.0);
        }

        Assert.InRange(Vector3.Distance(Here, Truth.Position), 0, Truth.CharacterControl.MoveSpeed * 1.1f);
    }

    [Fact]
    public void Nobody_fires_faster_or_more_than_the_weapon_holds()
    {
        var shots = 0;
        match.Server.Run(() => match.Server.Assets.Get<NoiseEvent>("noise_event").OnServerTrigger += noise => shots += noise.SourceId == liar.ObjectId ? 1 : 0);
        var clip = (int)liar.MaxAmmo.Value;
        lie = (ref InputData record, ref ViewTick _) =>
        {
            record.CanFire = true;
            record.CharacterActions = record.ReplicateTick % 2 == 0 ? CharacterActions.Attack : CharacterActions.None;
        };
        match.Run(1);
        Assert.InRange(shots, 1, (int)(1 / Truth.WeaponManager.WeaponCooldown) + 1);

        match.Run(20);
        Assert.Equal(clip, shots);
    }

    [Theory]
    [InlineData(-60)]
    [InlineData(1000)]
    public void Nobody_hits_where_somebody_was_long_ago(int ticks)
    {
        var target = Victim();
        target.Position = There;
        match.Run(2);
        target.Position = Here + new Vector3(0, 0, 5);
        match.Run(2);
        var health = target.Health.Value + target.Armour.Value;
        lie = (ref InputData _, ref ViewTick view) => view = view with { Tick = (uint)(view.Tick + ticks) };
        for (var shot = 0; shot < 5; shot++)
            match.Pull(liar, There);

        Assert.Equal(health, target.Health.Value + target.Armour.Value);
        lie = null;
        for (var shot = 0; shot < 5; shot++)
            match.Pull(liar, target.Position);

        Assert.NotEqual(health, target.Health.Value + target.Armour.Value);
    }

    [Fact]
    public void Nobody_takes_up_a_weapon_a_place_or_a_strength_that_is_not_his()
    {
        var (weapon, armour) = (Truth.CurrentWeaponId, Truth.MaxArmour.Value);
        AskFor("sniperrifle_awp_zarvik");
        liar.World.Run(() =>
        {
            liar.CharacterControl.Teleport(There);
            liar.SetAttributeValue(liar.MaxArmourAttribute, 1000);
        });
        lie = (ref InputData record, ref ViewTick _) => (record.CharacterActions, record.WeaponSlot) = (CharacterActions.IsSwapping, 77);
        match.Run(1);

        Assert.Equal((weapon, armour), (Truth.CurrentWeaponId, Truth.MaxArmour.Value));
        Assert.True(Vector3.Distance(Here, Truth.Position) < 0.1f);
    }

    [Fact]
    public void Nobody_finds_a_full_clip_in_the_weapon_that_he_asks_for_again()
    {
        match.Pull(liar, There);
        var left = Truth.CurrentAmmo.Value;
        AskFor(Truth.CurrentWeaponId!);
        match.Run(1);

        Assert.InRange(left, 1, Truth.MaxAmmo.Value - 1);
        Assert.Equal(left, Truth.CurrentAmmo.Value);
    }

    /// <summary>No honest client sends this.</summary>
    private void AskFor(string weapon) => liar.World.Run(() =>
    {
        var call = (NetworkCall<WeaponAbilityScriptableObject?>)typeof(WeaponManager)
            .GetField("equipWeapon", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(liar.WeaponManager)!;
        call.Send(liar.World.Assets.Get<WeaponAbilityScriptableObject>(weapon));
    });

    /// <summary>Stands where he is put.</summary>
    private PlayerEntity Victim() => match.Server.Run(() =>
    {
        var target = ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Single(player => !player.IsHumanPlayer);
        target.Get<BotMind>()!.IsEnabled = false;
        return target;
    });
}
