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
public sealed class CheatTests : IDisposable
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);
    private static readonly Vector3 There = new(6, 0, -26);

    private const byte Calls = 8;
    private const int AsWholeNumber = 3 << 6;

    private static readonly Dictionary<string, Cheat> FastInputs = new()
    {
        ["ten times the speed"] = (ref InputData record, ref ViewTick _) => record.Speed *= 10,
        ["a negative speed"] = (ref InputData record, ref ViewTick _) => record.Speed = -1000,
        ["a movement vector that is too long"] = (ref InputData record, ref ViewTick _) => record.MoveHorizontal = 1000,
    };

    private static readonly Dictionary<string, Cheat> ImpossibleInputs = new()
    {
        ["an aim that is not a number"] = (ref InputData record, ref ViewTick _) => record.AimHorizontal = float.NaN,
        ["an infinite aim"] = (ref InputData record, ref ViewTick _) => record.AimHorizontal = float.PositiveInfinity,
    };

    private readonly GameMatch match = new(clients: 0, bots: 1);
    private readonly PlayerEntity cheater;
    private CheatingTransport transport = null!;
    private Cheat? cheat;

    public CheatTests()
    {
        var client = match.AddClient();
        client.Run(() =>
        {
            var transports = ServiceLocator.Resolve<TransportSet>();
            var honest = transports.Datagram;
            transports.Datagram = () => transport = new CheatingTransport(honest(), () => cheat);
        });
        cheater = match.Play(0);
        match.Place(cheater, Here);
        match.Run(3);
    }

    public static TheoryData<string> FastInputNames => [.. FastInputs.Keys];

    public static TheoryData<string> ImpossibleInputNames => [.. ImpossibleInputs.Keys];

    private PlayerEntity OnServer => match.OnServer(cheater);

    public void Dispose() => match.Dispose();

    [Theory]
    [MemberData(nameof(FastInputNames))]
    public void A_client_can_not_run_faster_with_manipulated_input(string input)
    {
        cheat = FastInputs[input];
        cheater.PlayerInput.Set(Vector2.UnitX, Here + Vector3.UnitX * 20, CharacterActions.None);
        match.Run(1);

        Assert.InRange(Vector3.Distance(Here, OnServer.Position), 0, OnServer.CharacterControl.MoveSpeed * 1.01f);
    }

    [Theory]
    [MemberData(nameof(ImpossibleInputNames))]
    public void A_client_that_sends_impossible_input_is_disconnected(string input)
    {
        cheat = ImpossibleInputs[input];
        match.Run(1);

        Assert.Empty(match.Server.Run(() => NetworkManager.Instance!.Server.Clients));
    }

    /// <summary>A shot's spread depends on its tick.</summary>
    [Fact]
    public void A_client_can_not_choose_the_ticks_of_its_shots()
    {
        var skipped = 0u;
        cheat = (ref InputData record, ref ViewTick _) => record.ReplicateTick += skipped += 10;
        var start = OnServer.ServerAbilitySystemCharacter.LastReplicateTick;
        match.Run(4);

        Assert.InRange(OnServer.ServerAbilitySystemCharacter.LastReplicateTick - start, 0u, 150u);
        Assert.Single(match.Server.Run(() => NetworkManager.Instance!.Server.Clients));
    }

    [Fact]
    public void A_client_can_not_run_faster_with_a_faster_clock()
    {
        cheater.PlayerInput.Set(Vector2.UnitX, Here + Vector3.UnitX * 20, CharacterActions.None);
        for (var frame = 0; frame < 60; frame++)
        {
            match.Step();
            match.Clients[0].Step(1 / 30.0);
        }

        Assert.InRange(Vector3.Distance(Here, OnServer.Position), 0, OnServer.CharacterControl.MoveSpeed * 1.01f);
    }

    [Fact]
    public void A_client_can_not_exceed_the_rate_of_fire_or_the_magazine()
    {
        var shots = 0;
        match.Server.Run(() => match.Server.Assets.Get<NoiseEvent>("noise_event").OnServerTrigger += noise => shots += noise.SourceId == cheater.ObjectId ? 1 : 0);
        var clip = (int)cheater.MaxAmmo.Value;
        cheat = (ref InputData record, ref ViewTick _) =>
        {
            record.CanFire = true;
            record.CharacterActions = record.ReplicateTick % 2 == 0 ? CharacterActions.Attack : CharacterActions.None;
        };
        match.Run(1);
        Assert.InRange(shots, 1, (int)(1 / OnServer.WeaponManager.WeaponCooldown) + 1);

        match.Run(20);
        Assert.Equal(clip, shots);
    }

    [Fact]
    public void A_client_can_not_fire_faster_by_releasing_the_trigger()
    {
        Give("assaultrifle_fullauto_normal");
        var full = OnServer.CurrentAmmo.Value;
        cheat = (ref InputData record, ref ViewTick _) =>
        {
            record.CanFire = true;
            record.CharacterActions = record.ReplicateTick % 6 == 0 ? CharacterActions.None : CharacterActions.Attack;
        };
        match.Run(2);

        Assert.InRange(full - OnServer.CurrentAmmo.Value, 10, 2 * 7.6f + 1);
    }

    [Theory]
    [InlineData(-60)]
    [InlineData(1000)]
    public void A_client_can_not_hit_targets_where_they_were_long_ago(int ticks)
    {
        var target = FindPassiveBot();
        target.Position = There;
        match.Run(2);
        target.Position = Here + new Vector3(0, 0, 5);
        match.Run(2);
        var health = target.Health.Value + target.Armour.Value;
        cheat = (ref InputData _, ref ViewTick view) => view = view with { Tick = (uint)(view.Tick + ticks) };
        for (var shot = 0; shot < 5; shot++)
            match.Pull(cheater, There);

        Assert.Equal(health, target.Health.Value + target.Armour.Value);
        cheat = null;
        for (var shot = 0; shot < 5; shot++)
            match.Pull(cheater, target.Position);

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
            cheat = (ref InputData _, ref ViewTick view) => view = seen ??= view;
            match.Pull(cheater, match.On(0, target).Position);
            match.Run(0.3);
            cheat = null;
        }

        Assert.Equal(health, target.Health.Value + target.Armour.Value);
    }

    [Fact]
    public void A_client_can_not_freeze_its_target_during_a_leap()
    {
        Learn("flying_kick");
        match.AddClient();
        var target = match.Play(1);
        FindPassiveBot().Position = Here - Vector3.UnitX * 20;
        match.Run(3);
        match.Place(cheater, Here);
        match.Place(target, Here + new Vector3(6, 0, -4));
        match.Run(0.2);
        var health = target.Health.Value + target.Armour.Value;
        target.PlayerInput.Set(Vector2.UnitY, Here, CharacterActions.None);
        match.Run(0.8);
        ViewTick? seen = null;
        var way = match.On(0, target).Position - Here;
        cheat = (ref InputData record, ref ViewTick view) =>
        {
            view = seen ??= view;
            record.CharacterActions = CharacterActions.HeroAbility;
            record.AimHorizontal = way.X;
            record.AimVertical = way.Z;
        };
        match.Run(1);

        Assert.True(OnServer.Position.X > Here.X + 3, $"{OnServer.Position}");
        Assert.Equal(health, target.Health.Value + target.Armour.Value);
    }

    [Fact]
    public void A_client_can_not_give_itself_weapons_positions_or_attributes()
    {
        var weapon = OnServer.CurrentWeaponId;
        var armour = OnServer.MaxArmour.Value;
        RequestWeapon("sniperrifle_awp_zarvik");
        cheater.World.Run(() =>
        {
            cheater.CharacterControl.Teleport(There);
            cheater.SetAttributeValue(cheater.MaxArmourAttribute, 1000);
        });
        cheat = (ref InputData record, ref ViewTick _) => (record.CharacterActions, record.WeaponSlot) = (CharacterActions.IsSwapping, 77);
        match.Run(1);

        Assert.Equal((weapon, armour), (OnServer.CurrentWeaponId, OnServer.MaxArmour.Value));
        Assert.True(Vector3.Distance(Here, OnServer.Position) < 0.1f);
    }

    [Fact]
    public void A_client_can_not_keep_using_a_dropped_weapon()
    {
        Give("sniperrifle_awp_zarvik");
        cheat = (ref InputData record, ref ViewTick _) =>
        {
            record.CanFire = true;
            record.CharacterActions = record.ReplicateTick % 2 == 0 ? CharacterActions.Attack : CharacterActions.None;
        };
        match.Server.Run(() => OnServer.CharacterInventory.OnPickupWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>("assaultrifle_semiauto_normal")));
        match.Run(1);

        Assert.Equal("assaultrifle_semiauto_normal", OnServer.CurrentWeaponId);
    }

    [Fact]
    public void A_client_can_not_reload_by_requesting_its_weapon_again()
    {
        match.Pull(cheater, There);
        var left = OnServer.CurrentAmmo.Value;
        RequestWeapon(OnServer.CurrentWeaponId!);
        match.Run(1);

        Assert.InRange(left, 1, OnServer.MaxAmmo.Value - 1);
        Assert.Equal(left, OnServer.CurrentAmmo.Value);
    }

    [Fact]
    public void A_client_can_not_kick_farther_by_aiming_farther()
    {
        Learn("flying_kick");
        match.Place(cheater, Here);
        var target = FindPassiveBot();
        target.Position = Here + Vector3.UnitX * 2;
        match.Run(0.5);
        cheat = (ref InputData record, ref ViewTick _) => (record.CharacterActions, record.AimHorizontal) = (CharacterActions.HeroAbility, 1000);
        match.Run(2);

        Assert.InRange(target.Position.X - Here.X, 4, 7);
    }

    [Fact]
    public void A_client_can_not_save_up_ticks_for_a_leap()
    {
        Learn("dash");
        match.Place(cheater, Here);
        match.Run(0.5);
        for (var frame = 0; frame < 30; frame++)
            match.StepServer();

        var start = cheater.World.Ticks.Tick + 1;
        cheat = (ref InputData record, ref ViewTick _) =>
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
        match.Place(cheater, Here);
        match.Run(0.5);
        cheat = (ref InputData record, ref ViewTick _) =>
        {
            record.CharacterActions = CharacterActions.HeroAbility;
            record.AimHorizontal = 1;
        };
        match.RunUntil(() => OnServer.Position.X > Here.X + 0.1f);
        for (var frame = 0; frame < 54; frame++)
            match.StepServer();

        var silent = cheater.World.Ticks.Tick;
        cheat += (ref InputData record, ref ViewTick _) => record.ReplicateTick += record.ReplicateTick > silent ? 27u : 0;
        Assert.InRange(FindLongestStep(), 0.5f, 1.6f);
    }

    [Fact]
    public void A_client_can_not_make_noise_at_another_place()
    {
        var noises = new List<NoiseEventContext>();
        match.Server.Run(() => match.Server.Assets.Get<NoiseEvent>("noise_event").OnServerTrigger += noises.Add);
        cheater.World.Run(() => ServiceLocator.Resolve<GameplayEventHandler>().CmdTriggerNoise(new()
        {
            SourceId = cheater.ObjectId,
            SourcePosition = There,
            NoiseRange = 1e9f,
            NoiseDurationModifier = 1e9f,
            NoiseProfile = cheater.World.Assets.Get<NoiseProfile>("noise_light"),
        }));
        match.Run(0.5);

        var noise = Assert.Single(noises);
        Assert.Equal((OnServer.Position, 16, 0), (noise.SourcePosition, noise.NoiseRange, noise.NoiseDurationModifier));
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.MaxValue)]
    public void A_client_can_not_make_its_character_invisible(float speed)
    {
        var witness = match.AddClient();
        match.RunUntil(() => witness.Run(() => ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Count) == 2);
        SendAnimatorParameter(ANIMATOR_FLOAT_PARAM_MOVE_SPEED_MULTIPLIER, BitConverter.SingleToInt32Bits(speed));
        match.Run(0.5);

        Assert.InRange(match.On(1, cheater).CharacterAnimator.MoveSpeed, 0, 10);
    }

    [Fact]
    public void A_death_is_shown_whatever_the_client_claims()
    {
        var witness = match.AddClient();
        match.RunUntil(() => witness.Run(() => ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Count) == 2);

        // First a living character claims to be dead, then a dead one to be alive.
        SendAnimatorParameter(ANIMATOR_BOOL_PARAM_IS_DEAD, 1);
        match.Run(0.5);
        Assert.NotEqual(ANIMATOR_FULL_BODY_END_MATCH_STATE_DEATH, End());

        match.Server.Run(OnServer.ServerCmdKillSelf);
        SendAnimatorParameter(ANIMATOR_BOOL_PARAM_IS_DEAD, 0);
        match.Run(0.5);
        Assert.Equal(ANIMATOR_FULL_BODY_END_MATCH_STATE_DEATH, End());

        int End() => match.On(1, cheater).CharacterAnimator.NetworkAnimator.Animator.GetState(FULL_BODY_END_MATCH).Hash;
    }

    /// <summary>
    /// Returns the longest distance that the cheater's leap covers in one frame. The leap must not fail completely.
    /// </summary>
    private float FindLongestStep()
    {
        var longest = 0f;
        var last = OnServer.Position;
        for (var frame = 0; frame < 60; frame++)
        {
            match.Step();
            longest = MathF.Max(longest, Vector3.Distance(last, OnServer.Position));
            last = OnServer.Position;
        }

        Assert.True(last.X - Here.X > 3, $"{last}");
        return longest;
    }

    /// <summary>Sends the server an animator parameter of the cheater.</summary>
    private void SendAnimatorParameter(int parameter, int value)
    {
        var call = new ByteWriter();
        call.WriteByte(Calls);
        var item = call.BeginSized();
        call.WriteInt16((short)cheater.ObjectId);
        call.WriteByte((byte)cheater.CharacterAnimator.NetworkAnimator.ComponentIndex);
        call.WriteByte(0);
        call.WriteByte((byte)(CharacterMachine.Machine.Find(parameter) | AsWholeNumber));
        call.WriteSigned(value);
        call.EndSized(item);
        transport.Say(call.Written);
    }

    /// <summary>Gives the cheater a loaded weapon.</summary>
    private void Give(string weapon)
    {
        match.Server.Run(() => OnServer.CharacterInventory.OnPickupWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>(weapon)));
        match.RunUntil(() => OnServer.CurrentWeaponId == weapon);
        match.Run(2);
    }

    /// <summary>Gives the cheater a movement ability that is ready.</summary>
    private void Learn(string ability)
    {
        match.Server.Run(() => OnServer.AbilityManager.Initialize(OnServer, match.Server.Assets.Get<MovementAbilityScriptableObject>(ability), null, null, null));
        match.Run(13);
    }

    /// <summary>Requests a weapon directly, as no honest client does.</summary>
    private void RequestWeapon(string weapon) => cheater.World.Run(() =>
    {
        var call = (NetworkCall<WeaponAbilityScriptableObject?>)typeof(WeaponManager)
            .GetField("equipWeapon", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(cheater.WeaponManager)!;
        call.Send(cheater.World.Assets.Get<WeaponAbilityScriptableObject>(weapon));
    });

    /// <summary>Returns a bot that doesn't move by itself.</summary>
    private PlayerEntity FindPassiveBot() => match.Server.Run(() =>
    {
        var target = ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Single(player => !player.IsHumanPlayer);
        target.Get<BotMind>()!.IsEnabled = false;
        return target;
    });
}
