using Borvane.Animation;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match;
using Borvane.Protocol.Assets;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Tests.Game;

/// <summary>The wire format of the game's own records, byte for byte.</summary>
public sealed class RecordWireTests
{
    private const string One = "0000803F";
    private const string NoCharacter = "00FFFF00";

    private static readonly Dictionary<string, Action> Table = new()
    {
        ["no killer"] = () => Bytes.Check("00", (KillerEntityData?)null),
        ["a killer without a name"] = () => Bytes.Check("01 01 01 0000", (KillerEntityData?)new(null, null, KillerType.Unknown)),
        ["a kill by the safe zone"] = () => Bytes.Check("01 00 00 0200", (KillerEntityData?)new("", "", KillerType.ShrinkingRing)),
        ["a kill by a player"] = () => Bytes.Check("01 06416E6E 06782F31 0100", (KillerEntityData?)new("Ann", "x/1", KillerType.Player)),
        ["a perk"] = () => Bytes.Check("01 00 00", new PerksSlotData { Slot = 1 }),
        ["a perk in slot 200"] = () => Bytes.Check("C801 00 00", new PerksSlotData { Slot = 200 }),
        ["no stat"] = () => Bytes.Check("00", (CharacterStatValue?)null),
        ["a nameless stat"] = () => Bytes.Check("01 00 000000000000F83F", (CharacterStatValue?)new() { Value = 1.5f }),
        ["a stat of 0.1"] = () => Bytes.Check("01 00 000000A09999B93F", (CharacterStatValue?)new() { Value = 0.1f }),
        ["no load-out"] = () => Bytes.Check("00", (PlayerLoadOutData?)null),
        ["an empty load-out"] = () => Bytes.Check("01" + new string('0', 22), (PlayerLoadOutData?)new() { SessionId = "stays here" }),
        ["a load-out with a perk"] = () => Bytes.Check(
            "01 00 00 00 00 00 010002 010000 00 00 00", (PlayerLoadOutData?)new() { PerksSlotData = { new PerksSlotData { Slot = 1 } } }),
        ["a load-out with a hero"] = () => Bytes.Check(
            "01 00 00 00 00 00 000000 00 00 01 000000 00 00 01", (PlayerLoadOutData?)new() { CharacterDynamicData = new() { HeroLevel = 1 } }),
        ["the first shot"] = () => Bytes.Check("00 00 00 00", new ProjectileId(0, 0, 0, 0)),
        ["a later shot"] = () => Bytes.Check("02 01 0A AC02", new ProjectileId(1, -1, 5, 300)),
        ["no seat"] = () => Bytes.Check("01", (PlayerSession?)null),
        ["a seat"] = () => Bytes.Check(
            "00 0261 01 01 01 01 0262 B479 02 00 04 01",
            (PlayerSession?)new() { PlayerId = "a", PlayerData = "b", Port = 7770, CreationTime = 1, Status = PlayerSessionStatus.ACTIVE }),
        ["input"] = () => Bytes.Check(
            $"00 01 00 {One} 00000000 00000000 {One} 02 00000000 00000000 {One} 0000A040 AC02 01 04 07",
            new InputData
            {
                IsMovementControlDisabled = true,
                MoveHorizontal = 1,
                AimVertical = 1,
                CharacterActions = (CharacterActions)1,
                AttackPosition = Vector3.UnitZ,
                Speed = 5,
                Tick = 300,
                CanFire = true,
                WeaponSlot = 2,
                ReplicateTick = 7,
            }),
        ["a correction"] = () => Bytes.Check(
            $"{One} 00000000 00000000 000000C0 01 00 00 01 00",
            new ReconcileData(Vector3.UnitX, Quaternion.Identity, false, false, IsSwapping: true, IsWeaponFiring: true, false)),
        ["damage"] = () => Bytes.Check(
            $"{One} 00000040 {NoCharacter} {NoCharacter} FFFF 0261 00000000 {One} 02 06",
            new DamageReport(new() { Damage = 1, CriticalMultiplier = 2, AbilityId = "a", HealthDamage = 1, SourceAction = (CharacterFullBodyInMatchAction)1 }, 3)),
        ["noise"] = () => Bytes.Check(
            $"{One} 00000040 00000000 {One} 00000000 0A FFFF",
            new NoiseEventContext { NoiseDurationModifier = 1, NoiseRange = 2, SourcePosition = Vector3.UnitY, SourceId = 5 }),
        ["heals"] = () => Bytes.Check($"01 {NoCharacter} {One}", new List<HealEventContext> { new(null, 1) }),
        ["kills"] = () => Bytes.Check($"01 {NoCharacter} {NoCharacter}", new List<KillEventContext> { new(null, null) }),
        ["broken armour"] = () => Bytes.Check("01 00FFFF 01", new List<ArmourBreakEventContext> { new(null, true) }),
        ["no noises"] = () => Bytes.Check("00", new List<NoiseEventContext>()),
        ["a password"] = () => Bytes.Check("06616263", new PasswordBroadcast("abc")),
        ["a host's password"] = () => Bytes.Check("01", new HostPasswordBroadcast(null)),
        ["a response"] = () => Bytes.Check("01", new ResponseBroadcast(true)),
        ["a running match"] = () => Bytes.Check("8002", ServerMatchState.InGame),
        ["a countdown that has not started"] = () => Bytes.Check("FF", (sbyte)-1),
    };

    public static TheoryData<string> Records => [.. Table.Keys];

    [Theory]
    [MemberData(nameof(Records))]
    public void Each_record_has_its_defined_bytes(string record) => Table[record]();

    [Fact]
    public void Only_a_flag_of_1_means_that_a_record_follows()
    {
        Assert.Equal((null, null), Bytes.Read<KillerEntityData?>(2));
        Assert.Equal((null, null), Bytes.Read<PlayerLoadOutData?>(2));
        Assert.False(Bytes.Read<ResponseBroadcast>(2).Value.Passed);
    }

    [Theory]
    [InlineData("a missing text", "01 01")]
    [InlineData("an empty slot in the first list", "01 00 00 00 00 00 020002 010000 00 00 00")]
    [InlineData("more perks than bytes", "01 00 00 00 00 00 FFFFFEFF0F 00")]
    [InlineData("truncated data", "01 00 00")]
    public void A_loadout_is_complete_or_unreadable(string fault, string bytes) =>
        Assert.True(Bytes.Read<PlayerLoadOutData?>(Convert.FromHexString(bytes.Replace(" ", ""))).Failure is not null, fault);
}
