using System.Text;
using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Network;

namespace Borvane.Tests.Game;

/// <summary>The wire format of abilities and effects, byte for byte.</summary>
public sealed class AbilityWireTests
{
    private static readonly AssetCatalogue Content = new(
        new AssetTypes(typeof(DataAsset).Assembly, typeof(GameAssets).Assembly),
        new ContentFile("abilities.json", () => Encoding.UTF8.GetBytes($$"""
        [
          {
            "type": "NetworkedScriptableObjects", "id": "registry",
            "attributes": "*", "gameplayTags": "*", "gameplayEffects": "*", "abilities": "*", "networkedObjects": "*"
          },
          {{string.Concat(Enumerable.Range(0, 65).Select(i => $$"""{ "type": "GameplayTag", "id": "tag{{i:00}}" },"""))}}
          { "type": "AttributeScriptableObject", "id": "Health" },
          { "type": "AttributeScriptableObject", "id": "Speed" },
          { "type": "AttributeConditionalOverrideScriptableObject", "id": "Zoom" },
          { "type": "GameplayEffectScriptableObject", "id": "slow" },
          { "type": "PerkAbilityScriptableObject", "id": "a", "Id": { "type": "AbilityId", "id": "a" } },
          { "type": "PerkAbilityScriptableObject", "id": "b", "Id": { "type": "AbilityId", "id": "b" } },
          { "type": "PerkAbilityScriptableObject", "id": "c", "Id": { "type": "AbilityId", "id": "c" } },
          { "type": "WeaponAbilityScriptableObject", "id": "d", "Id": { "type": "AbilityId", "id": "d" }, "firingPattern": { "type": "FiringPattern" } },
        ]
        """)));

    [Fact]
    public void Effects_and_abilities_have_their_defined_bytes()
    {
        using var match = new EffectMatch(Content);
        var owner = Enumerable.Range(0, 13).Select(_ => match.Spawn(client: null)).ToArray()[12].OnServer;
        match.Server.World.Run(() =>
        {
            var assets = match.Server.World.Assets;
            var speed = assets.Get<AttributeScriptableObject>("Speed");
            var weapon = assets.Get<WeaponAbilityScriptableObject>("d");
            var slow = new GameplayEffectSpec(assets.Get<GameplayEffectScriptableObject>("slow"), 1, 0, 2, -2) { Id = new(300, 1) };
            const string Slow = "00 0000803F 00000000 00000040 000000C0 00FFFF00 00FFFF00 AC02 01";
            var name = Convert.ToHexString(Encoding.ASCII.GetBytes("WeaponAbilitySpec"));

            Bytes.Check("00", assets.Get<GameplayTag>("tag00"));
            Bytes.Check("8001", assets.Get<GameplayTag>("tag64"));
            Bytes.Check("04", assets.Get<AttributeConditionalOverrideScriptableObject>("Zoom"));
            Bytes.Check(
                "02 0000803F 00000000 00000000 00000040 000000C0",
                new AttributeValue { Attribute = speed, Modifier = new(1, 0, 0), BaseValue = 2, CurrentValue = -2 });
            Bytes.Check(Slow, slow);
            Bytes.Check(Slow + "FFFFFFFF0F", new GameplayEffectContainer(slow, null));
            Bytes.Check(Slow + "00", new GameplayEffectContainer(slow, []));
            Bytes.Check(Slow + "02 01 00 02 0000803F 00000000 00000000", new GameplayEffectContainer(slow, [null, new(speed, new(1, 0, 0))]));
            Bytes.Check("FFFF", (AbstractAbilityScriptableObject?)null);
            Bytes.Check("00", (AbilitySpec?)null);
            Bytes.Check("01 0300 02 01 01 01 0C00 22" + name, (AbilitySpec?)new WeaponAbilitySpec(weapon, owner, 1.7f, true));
            Bytes.Check("01 0300 00 00 00 22" + name, (AbilitySpec?)new WeaponAbilitySpec(weapon, null!, -0.5f, false));
            Bytes.Check("01 0300 01 00 00 22" + name, (AbilitySpec?)new WeaponAbilitySpec(weapon, null!, -1.5f, false));
        });
    }

    [Theory]
    [InlineData("Other", "@@ => [Exception]  d  ")]
    [InlineData("CollectibleDropSpec", "@@ => [Exception] Borvane.Game.Items.CollectibleDropSpec d  ")]
    public void An_ability_of_an_unexpected_type_is_reported_and_read_as_null(string kind, string fault)
    {
        using var match = new EffectMatch(Content);
        match.Server.World.Run(() =>
        {
            var reader = new ByteReader();
            reader.Load([1, 3, 0, 2, 1, 0, (byte)(kind.Length * 2), .. Encoding.ASCII.GetBytes(kind)]);

            Assert.Null(Codec<AbilitySpec?>.Read(reader));
            Assert.StartsWith(fault, reader.Failure);
        });
    }

    [Fact]
    public void The_index_of_another_asset_is_not_read_as_a_weapon()
    {
        using var match = new EffectMatch(Content);
        match.Server.World.Run(() =>
        {
            var reader = new ByteReader();
            reader.Load([3, 0, 2, 0]);

            Assert.NotNull(Codec<WeaponAbilityScriptableObject?>.Read(reader));
            Assert.Null(Codec<WeaponAbilityScriptableObject?>.Read(reader));
            Assert.Null(reader.Failure);
        });
    }
}
