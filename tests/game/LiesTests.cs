using System.Reflection;
using Borvane.Animation;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;
using static Borvane.Animation.Generated.CharacterAnimatorLayers;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;
using static Borvane.Animation.Generated.CharacterAnimatorStatesHash;

namespace Borvane.Tests.Game;

/// <summary>Players with manipulated clients.</summary>
public sealed class LiesTests : IDisposable
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 There = new(6, 0, -26);

    private const byte Calls = 8;
    private const int AsWholeNumber = 3 << 6;

    private static readonly Dictionary<string, Lie> Lies = new()
    {
        ["I run ten times as fast"] = (ref InputData record, ref ViewTick _) => record.Speed *= 10,
        ["I run backwards in time"] = (ref InputData record, ref ViewTick _) => record.Speed = -1000,
        ["My legs are long"] = (ref InputData record, ref ViewTick _) => record.MoveHorizontal = 1000,
    };

    private static readonly Dictionary<string, Lie> Impossible = new()
    {
        ["I aim at no number"] = (ref InputData record, ref ViewTick _) => record.AimHorizontal = float.NaN,
        ["I aim at infinity"] = (ref InputData record, ref ViewTick _) => record.AimHorizontal = float.PositiveInfinity,
    };

    private readonly GameMatch match = new(clients: 0, bots: 1);
    private readonly PlayerEntity liar;
    private LyingTransport transport = null!;
    private Lie? lie;

    public LiesTests()
    {
        var client = match.AddClient();
        client.Run(() =>
        {
            var transports = ServiceLocator.Resolve<TransportSet>();
            var honest = transports.Datagram;
            transports.Datagram = () => transport = new LyingTransport(honest(), () => lie);
        });
        liar = match.Play(0);
        match.Place(liar, Here);
        match.Run(3);
    }

    public static TheoryData<string> Runners => [.. Lies.Keys];

    public static TheoryData<string> Dreamers => [.. Impossible.Keys];

    private PlayerEntity Truth => match.OnServer(liar);

    public void Dispose() => match.Dispose();

    [Theory]
    [MemberData(nameof(Runners))]
    public void A_client_can_not_run_faster_by_manipulated_input(string claim)
    {
        lie = Lies[claim];
        liar.PlayerInput.Set(Vector2.UnitX, Here + Vector3.UnitX * 20, CharacterActions.None);
        match.Run(1);

        Assert.InRange(Vector3.Distance(Here, Truth.Position), 0, Truth.CharacterControl.MoveSpeed * 1.01f);
    }

    [Theory]
    [MemberData(nameof(Dreamers))]
    public void A_client_that_sends_impossible_input_is_disconnected(string claim)
    {
        lie = Impossible[claim];
        match.Run(1);

        Assert.Empty(match.Server.Run(() => NetworkManager.Instance!.Server.Clients));
    }

    /// <summary>A shot's spread depends on its tick.</summary>
    [Fact]
    public void A_client_can_not_choose_the_ticks_of_its_shots()
    {
        var skipped = 0u;
        lie = (ref InputData record, ref ViewTick _) => record.ReplicateTick += skipped += 10;
        var start = Truth.ServerAbilitySystemCharacter.LastReplicateTick;
        match.Run(4);

        Assert.InRange(Truth.ServerAbilitySystemCharacter.LastReplicateTick - start, 0u, 150u);
        Assert.Single(match.Server.Run(() => NetworkManager.Instance!.Server.Clients));
    }

    [Fact]
    public void A_client_can_not_run_faster_with_a_faster_clock()
    {
        liar.PlayerInput.Set(Vector2.UnitX, Here + Vector3.UnitX * 20, CharacterActions.None);
        for (var frame = 0; frame < 60; frame++)
        {
            match.Step();
            match.Clients[0].Step(1 / 30.0);
        }

        Assert.InRange(Vector3.Distance(Here, Truth.Position), 0, Truth.CharacterControl.MoveSpeed * 1.01f);
    }

    [Fact]
    public void A_client_can_not_exceed_the_rate_of_fire_or_the_magazine()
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

    [Fact]
    public void A_client_can_not_fire_faster_by_releasing_the_trigger()
    {
        Give("assaultrifle_fullauto_normal");
        var full = Truth.CurrentAmmo.Value;
        lie = (ref InputData record, ref ViewTick _) =>
        {
            record.CanFire = true;
            record.CharacterActions = record.ReplicateTick % 6 == 0 ? CharacterActions.None : CharacterActions.Attack;
        };
        match.Run(2);

        Assert.InRange(full - Truth.CurrentAmmo.Value, 10, 2 * 7.6f + 1);
    }

    [Theory]
    [InlineData(-60)]
    [InlineData(1000)]
    public void A_client_can_not_hit_targets_where_they_were_long_ago(int ticks)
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
    public void A_client_can_not_freeze_its_target_during_a_shot()
    {
        Give("assaultrifle_semiauto_normal");
        match.AddClient();
        var target = match.Play(1);
        match.Run(3);
        var health = target.Health.Value + target.Armour.Value;
        for (var shot = 0; shot < 6; shot++)
        {
            match.Place(target, Here + new Vector3(10, 0, -4));
            target.PlayerInput.Set(Vector2.UnitY, Here, CharacterActions.None);
            match.Run(0.8);
            ViewTick? seen = null;
            lie = (ref InputData _, ref ViewTick view) => view = seen ??= view;
            match.Pull(liar, match.On(0, target).Position);
            match.Run(0.3);
            lie = null;
        }

        Assert.Equal(health, target.Health.Value + target.Armour.Value);
    }

    [Fact]
    public void A_client_can_not_freeze_its_target_during_a_leap()
    {
        Learn("flying_kick");
        match.AddClient();
        var target = match.Play(1);
        Victim().Position = Here - Vector3.UnitX * 20;
        match.Run(3);
        match.Place(liar, Here);
        match.Place(target, Here + new Vector3(6, 0, -4));
        match.Run(0.2);
        var health = target.Health.Value + target.Armour.Value;
        target.PlayerInput.Set(Vector2.UnitY, Here, CharacterActions.None);
        match.Run(0.8);
        ViewTick? seen = null;
        var way = match.On(0, target).Position - Here;
        lie = (ref InputData record, ref ViewTick view) =>
        {
            view = seen ??= view;
            record.CharacterActions = CharacterActions.HeroAbility;
            record.AimHorizontal = way.X;
            record.AimVertical = way.Z;
        };
        match.Run(1);

        Assert.True(Truth.Position.X > Here.X + 3, $"{Truth.Position}");
        Assert.Equal(health, target.Health.Value + target.Armour.Value);
    }

    [Fact]
    public void A_client_can_not_give_itself_weapons_positions_or_attributes()
    {
        var weapon = Truth.CurrentWeaponId;
        var armour = Truth.MaxArmour.Value;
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
    public void A_client_can_not_keep_using_a_dropped_weapon()
    {
        Give("sniperrifle_awp_zarvik");
        lie = (ref InputData record, ref ViewTick _) =>
        {
            record.CanFire = true;
            record.CharacterActions = record.ReplicateTick % 2 == 0 ? CharacterActions.Attack : CharacterActions.None;
        };
        match.Server.Run(() => Truth.CharacterInventory.OnPickupWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>("assaultrifle_semiauto_normal")));
        match.Run(1);

        Assert.Equal("assaultrifle_semiauto_normal", Truth.CurrentWeaponId);
    }

    [Fact]
    public void A_client_can_not_reload_by_requesting_its_weapon_again()
    {
        match.Pull(liar, There);
        var left = Truth.CurrentAmmo.Value;
        AskFor(Truth.CurrentWeaponId!);
        match.Run(1);

        Assert.InRange(left, 1, Truth.MaxAmmo.Value - 1);
        Assert.Equal(left, Truth.CurrentAmmo.Value);
    }

    [Fact]
    public void A_client_can_not_kick_farther_by_aiming_farther()
    {
        Learn("flying_kick");
        match.Place(liar, Here);
        var target = Victim();
        target.Position = Here + Vector3.UnitX * 2;
        match.Run(0.5);
        lie = (ref InputData record, ref ViewTick _) => (record.CharacterActions, record.AimHorizontal) = (CharacterActions.HeroAbility, 1000);
        match.Run(2);

        Assert.InRange(target.Position.X - Here.X, 4, 7);
    }

    [Fact]
    public void A_client_can_not_save_up_ticks_for_a_leap()
    {
        Learn("dash");
        match.Place(liar, Here);
        match.Run(0.5);
        for (var frame = 0; frame < 30; frame++)
            match.StepServer();

        var start = liar.World.Ticks.Tick + 1;
        lie = (ref InputData record, ref ViewTick _) =>
        {
            record.CharacterActions = CharacterActions.HeroAbility;
            record.AimHorizontal = 1;
            record.ReplicateTick += record.ReplicateTick > start ? 15u : 0;
        };
        Assert.InRange(FindLongestStep(), 0.5f, 1.5f);
    }

    [Fact]
    public void A_client_can_not_finish_a_leap_at_once_by_pausing_its_input()
    {
        Learn("dash");
        match.Place(liar, Here);
        match.Run(0.5);
        lie = (ref InputData record, ref ViewTick _) =>
        {
            record.CharacterActions = CharacterActions.HeroAbility;
            record.AimHorizontal = 1;
        };
        match.RunUntil(() => Truth.Position.X > Here.X + 0.1f);
        for (var frame = 0; frame < 54; frame++)
            match.StepServer();

        var silent = liar.World.Ticks.Tick;
        lie += (ref InputData record, ref ViewTick _) => record.ReplicateTick += record.ReplicateTick > silent ? 27u : 0;
        Assert.InRange(FindLongestStep(), 0.5f, 1.6f);
    }

    [Fact]
    public void A_client_can_not_make_noise_at_another_place()
    {
        var heard = new List<NoiseEventContext>();
        match.Server.Run(() => match.Server.Assets.Get<NoiseEvent>("noise_event").OnServerTrigger += heard.Add);
        liar.World.Run(() => ServiceLocator.Resolve<GameplayEventHandler>().CmdTriggerNoise(new()
        {
            SourceId = liar.ObjectId,
            SourcePosition = There,
            NoiseRange = 1e9f,
            NoiseDurationModifier = 1e9f,
            NoiseProfile = liar.World.Assets.Get<NoiseProfile>("noise_light"),
        }));
        match.Run(0.5);

        var noise = Assert.Single(heard);
        Assert.Equal((Truth.Position, 16, 0), (noise.SourcePosition, noise.NoiseRange, noise.NoiseDurationModifier));
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.MaxValue)]
    public void A_client_can_not_make_its_character_invisible(float speed)
    {
        var witness = match.AddClient();
        match.RunUntil(() => witness.Run(() => ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Count) == 2);
        SayOfBody(ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER, BitConverter.SingleToInt32Bits(speed));
        match.Run(0.5);

        Assert.InRange(match.On(1, liar).CharacterAnimator.MoveSpeed, 0, 10);
    }

    [Fact]
    public void A_death_is_shown_whatever_the_client_claims()
    {
        var witness = match.AddClient();
        match.RunUntil(() => witness.Run(() => ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Count) == 2);

        // First a living character claims to be dead, then a dead one to be alive.
        SayOfBody(ANIMATOR_BOOL_PARAM_IS_DEAD, 1);
        match.Run(0.5);
        Assert.NotEqual(ANIMATOR_FULL_BODY_END_MATCH_STATE_DEATH, End());

        match.Server.Run(Truth.ServerCmdKillSelf);
        SayOfBody(ANIMATOR_BOOL_PARAM_IS_DEAD, 0);
        match.Run(0.5);
        Assert.Equal(ANIMATOR_FULL_BODY_END_MATCH_STATE_DEATH, End());

        int End() => match.On(1, liar).CharacterAnimator.NetworkAnimator.Animator.GetState(FULL_BODY_END_MATCH).Hash;
    }

    /// <summary>
    /// Returns the longest distance that the cheater's leap covers in one frame. The leap must not fail completely.
    /// </summary>
    private float FindLongestStep()
    {
        var longest = 0f;
        var last = Truth.Position;
        for (var frame = 0; frame < 60; frame++)
        {
            match.Step();
            longest = MathF.Max(longest, Vector3.Distance(last, Truth.Position));
            last = Truth.Position;
        }

        Assert.True(last.X - Here.X > 3, $"{last}");
        return longest;
    }

    /// <summary>Sends the server an animator parameter of the cheater.</summary>
    private void SayOfBody(int parameter, int value)
    {
        var call = new ByteWriter();
        call.WriteByte(Calls);
        var item = call.BeginSized();
        call.WriteInt16((short)liar.ObjectId);
        call.WriteByte((byte)liar.CharacterAnimator.NetworkAnimator.ComponentIndex);
        call.WriteByte(0);
        call.WriteByte((byte)(CharacterMachine.Machine.Find(parameter) | AsWholeNumber));
        call.WriteSigned(value);
        call.EndSized(item);
        transport.Say(call.Written);
    }

    /// <summary>Gives the cheater a loaded weapon.</summary>
    private void Give(string weapon)
    {
        match.Server.Run(() => Truth.CharacterInventory.OnPickupWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>(weapon)));
        match.RunUntil(() => Truth.CurrentWeaponId == weapon);
        match.Run(2);
    }

    /// <summary>Gives the cheater a movement ability that is ready.</summary>
    private void Learn(string ability)
    {
        match.Server.Run(() => Truth.AbilityManager.Initialize(Truth, match.Server.Assets.Get<MovementAbilityScriptableObject>(ability), null, null, null));
        match.Run(13);
    }

    /// <summary>Requests a weapon directly, as no honest client does.</summary>
    private void AskFor(string weapon) => liar.World.Run(() =>
    {
        var call = (NetworkCall<WeaponAbilityScriptableObject?>)typeof(WeaponManager)
            .GetField("equipWeapon", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(liar.WeaponManager)!;
        call.Send(liar.World.Assets.Get<WeaponAbilityScriptableObject>(weapon));
    });

    /// <summary>Returns a bot that doesn't move by itself.</summary>
    private PlayerEntity Victim() => match.Server.Run(() =>
    {
        var target = ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Single(player => !player.IsHumanPlayer);
        target.Get<BotMind>()!.IsEnabled = false;
        return target;
    });
}
