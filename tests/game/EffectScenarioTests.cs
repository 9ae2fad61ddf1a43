using System.Text;
using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Core;

namespace Borvane.Tests.Game;

/// <summary>
/// The value of an attribute under effects, tick by tick. It starts at 10. There are four ticks a second, and the connection has
/// a delay of four ticks.
/// </summary>
public sealed class EffectScenarioTests
{
    private static readonly AssetCatalogue Content = new(
        new AssetTypes(typeof(DataAsset).Assembly, typeof(GameAssets).Assembly),
        new ContentFile("effects.json", () => Encoding.UTF8.GetBytes("""
        [
          {
            "type": "NetworkedScriptableObjects", "id": "registry",
            "attributes": "*", "gameplayTags": "*", "gameplayEffects": "*", "abilities": "*", "networkedObjects": "*"
          },
          { "type": "AttributeScriptableObject", "id": "Power" },
          { "type": "AttributeConditionalOverrideScriptableObject", "id": "Reach", "attributeToOverride": "Power" },
          { "type": "AttributeScriptableObject", "id": "Most" },
          { "type": "ClampAttributeEventHandler", "id": "clamp", "primaryAttribute": "Power", "maxAttribute": "Most" },
          { "type": "GameplayTag", "id": "Frozen" },
          { "type": "FlatModifierMagnitude", "id": "one", "magnitude": 1 },
          { "type": "CurveModifierMagnitude", "id": "fading", "curve": [[0, 8], [1, 0]] },

          { "type": "GameplayEffectScriptableObject", "id": "hit", "GameplayEffect": { "Modifiers": [{ "Attribute": "Power", "ModifierMagnitude": "one", "Multiplier": -3 }] } },
          { "type": "GameplayEffectScriptableObject", "id": "heal", "GameplayEffect": { "Modifiers": [{ "Attribute": "Power", "ModifierMagnitude": "one", "Multiplier": 50 }] } },
          { "type": "GameplayEffectScriptableObject", "id": "halve", "GameplayEffect": { "Modifiers": [{ "Attribute": "Power", "ModifierOperator": "Multiply", "ModifierMagnitude": "one", "Multiplier": 0.5 }] } },
          { "type": "GameplayEffectScriptableObject", "id": "empty", "GameplayEffect": { "Modifiers": [{ "Attribute": "Power", "ModifierOperator": "Override", "ModifierMagnitude": "one" }] } },

          {
            "type": "GameplayEffectScriptableObject", "id": "boost",
            "GameplayEffect": { "DurationPolicy": "HasDuration", "DurationModifier": "one", "DurationMultiplier": 0.75, "Modifiers": [{ "Attribute": "Power", "ModifierMagnitude": "one", "Multiplier": 5 }] }
          },
          { "type": "GameplayEffectScriptableObject", "id": "latest", "like": "boost", "StackingPolicy": "OverrideWithLatest" },
          { "type": "GameplayEffectScriptableObject", "id": "best", "like": "boost", "StackingPolicy": "SelectHighestLevel" },
          { "type": "GameplayEffectScriptableObject", "id": "flash", "like": "boost", "GameplayEffect": { "DurationModifier": null } },
          {
            "type": "GameplayEffectScriptableObject", "id": "rage",
            "GameplayEffect": { "DurationPolicy": "Infinite", "Modifiers": [{ "Attribute": "Power", "ModifierOperator": "Multiply", "ModifierMagnitude": "one", "Multiplier": 0.5 }] }
          },

          {
            "type": "GameplayEffectScriptableObject", "id": "poison", "Period": { "Period": 0.5 },
            "GameplayEffect": { "DurationPolicy": "HasDuration", "DurationModifier": "one", "DurationMultiplier": 1.5, "Modifiers": [{ "Attribute": "Power", "ModifierMagnitude": "one", "Multiplier": -1 }] }
          },
          { "type": "GameplayEffectScriptableObject", "id": "fire", "like": "poison", "Period": { "ExecuteOnApplication": true } },
          {
            "type": "GameplayEffectScriptableObject", "id": "echo", "Period": { "Period": 0.25, "ReevaluateEffectValue": true },
            "GameplayEffect": { "DurationPolicy": "HasDuration", "DurationModifier": "one", "DurationMultiplier": 1, "Modifiers": [{ "Attribute": "Power", "ModifierMagnitude": "fading", "Multiplier": 1 }] }
          },

          {
            "type": "GameplayEffectScriptableObject", "id": "cap 4", "priority": 1,
            "GameplayEffect": { "DurationPolicy": "Infinite", "Modifiers": [{ "Attribute": "Power", "ModifierOperator": "Override", "ModifierMagnitude": "one", "Multiplier": 4 }] }
          },
          { "type": "GameplayEffectScriptableObject", "id": "cap 6", "like": "cap 4", "GameplayEffect": { "Modifiers": [{ "Attribute": "Power", "ModifierOperator": "Override", "ModifierMagnitude": "one", "Multiplier": 6 }] } },
          { "type": "GameplayEffectScriptableObject", "id": "cap 8", "like": "cap 4", "priority": 3, "GameplayEffect": { "Modifiers": [{ "Attribute": "Power", "ModifierOperator": "Override", "ModifierMagnitude": "one", "Multiplier": 8 }] } },
          { "type": "GameplayEffectScriptableObject", "id": "late boost", "like": "boost", "priority": 2 },

          {
            "type": "GameplayEffectScriptableObject", "id": "freeze", "GameplayEffectTags": { "GrantedTags": ["Frozen"] },
            "GameplayEffect": { "DurationPolicy": "HasDuration", "DurationModifier": "one", "DurationMultiplier": 0.5 }
          },
          {
            "type": "GameplayEffectScriptableObject", "id": "warmth", "GameplayEffectTags": { "OngoingTagRequirements": { "MustExcludeTags": ["Frozen"] } },
            "GameplayEffect": { "DurationPolicy": "HasDuration", "DurationModifier": "one", "DurationMultiplier": 2, "Modifiers": [{ "Attribute": "Power", "ModifierMagnitude": "one", "Multiplier": 5 }] }
          },
          {
            "type": "GameplayEffectScriptableObject", "id": "thirst", "like": "poison", "GameplayEffect": { "DurationMultiplier": 2 },
            "GameplayEffectTags": { "OngoingTagRequirements": { "MustExcludeTags": ["Frozen"] } }
          },
          { "type": "GameplayEffectScriptableObject", "id": "shatter", "like": "hit", "GameplayEffectTags": { "ApplicationTagRequirements": { "MustIncludeTags": ["Frozen"] } } },
        ]
        """)));

    [Theory]
    [InlineData("an instant effect changes the base value permanently", "2 hit, 4 halve, 6 empty", "10 7 7 3.5 3.5 0 0")]
    [InlineData("a value never exceeds its maximum", "2 heal, 4 hit", "10 40 40 37")]
    [InlineData("a timed effect applies for as many ticks as it lasts", "2 boost", "10 15 15 15 10")]
    [InlineData("a timed effect without a duration applies for one tick", "2 flash", "10 15 10")]
    [InlineData("a duration can be overridden", "2 flash=1", "10 15 15 15 15 10")]
    [InlineData("an infinite effect applies until it is removed", "2 rage, 11 -rage", "10 15 15 15 15 15 15 15 15 15 10")]
    [InlineData("equal effects add up", "2 boost, 3 boost", "10 15 20 20 15 10")]
    [InlineData("equal effects are removed one by one", "2 rage, 3 rage, 9 -rage, 11 -rage", "10 15 20 20 20 20 20 20 15 15 10")]
    [InlineData("OverrideWithLatest restarts the duration", "2 latest, 4 latest", "10 15 15 15 15 15 10")]
    [InlineData("SelectHighestLevel replaces lower levels, and adds an effect of a lower level", "2 best:2, 3 best:3, 4 best:1", "10 15 15 20 20 15 10")]
    [InlineData("a periodic effect executes after each period, and its modifier applies until its end", "2 poison", "10 9 8 8 7 7 6 7")]
    [InlineData("ExecuteOnApplication also executes a periodic effect in its first tick", "2 fire", "10 8 8 7 7 6 6 7")]
    [InlineData("ReevaluateEffectValue computes the modifiers again in each period", "2 echo", "10 18 16 14 12 10")]
    [InlineData("the override with the highest priority applies", "2 cap 8, 3 cap 4, 5 -cap 8", "10 8 8 8 4")]
    [InlineData("the first of several overrides with equal priority applies", "2 cap 4, 3 cap 6, 5 -cap 4", "10 4 4 4 6")]
    [InlineData("a modifier with a higher priority cancels an override", "2 cap 4, 3 late boost", "10 4 15 15 15 4")]
    [InlineData("an effect is suspended while its requirements fail, but its time continues", "2 warmth, 4 freeze", "10 15 15 15 10 10 15 15 15 10")]
    [InlineData("the period of a suspended effect is suspended too", "2 thirst, 3 freeze, 4 freeze", "10 9 9 10 10 9 8 7 7 8")]
    [InlineData("an effect is only applied if its requirements are met", "2 shatter, 3 freeze, 4 shatter", "10 10 10 7 7")]
    [InlineData("an attribute with attributeToOverride has the higher of both values", "2 hit, 4 rage", "10 8 8 10.5 10.5", "Reach")]
    public void Effects_give_the_same_value_on_the_server_and_the_owner_s_client_in_every_tick(string why, string script, string expected, string watched = "Power")
    {
        using var match = new EffectMatch(Content, tickRate: 4, roundTrip: 1000);
        var server = match.Spawn(client: 0, Value("Power", 10), Value("Reach", 8), Value("Most", 40));
        match.Run(10);
        var own = TestMatch.On<EffectBearer>(match.Clients[0], server);
        var onServer = Play(server, script, watched);
        var onClient = Play(own, script, watched);

        // The last value must stay the same, also after the server has confirmed all ticks.
        var ticks = expected.Split(' ').Length + 8;
        var values = string.Join(' ', expected.Split(' ').Concat(Enumerable.Repeat(expected.Split(' ')[^1], 8)));
        match.RunUntil(() => onServer.Count >= ticks);
        Assert.Equal((why, values), (why, string.Join(' ', onServer.Take(ticks))));
        Assert.Equal((why + ", on the client", values), (why + ", on the client", string.Join(' ', onClient.Take(ticks))));
        Assert.Empty(match.Errors);

        AttributeValue Value(string attribute, float value) =>
            new() { Attribute = match.Server.World.Assets.Get<AttributeScriptableObject>(attribute), BaseValue = value };
    }

    /// <summary>Clients would have to simulate the timers of all effects for every skipped tick.</summary>
    [Fact]
    public void A_jump_of_the_server_s_ticks_does_not_stall_its_clients()
    {
        using var match = new EffectMatch(Content);
        var character = match.Spawn(client: 0).OnServer;
        match.Server.World.Run(() =>
        {
            var boost = character.MakeOutgoingSpec(match.Server.World.Assets.Get<GameplayEffectScriptableObject>("boost"), 1);
            boost.SetDuration(60).SetTotalDuration(60);
            character.ApplyGameplayEffectSpecToSelf(boost);
        });
        match.Run(1);
        match.Server.World.Ticks.Restart(100_000);
        match.Run(1);

        Assert.InRange(Assert.Single(TestMatch.On<AbilitySystemCharacter>(match.Clients[0], character).AppliedGameplayEffects).spec.DurationRemaining, 45, 59);
    }

    [Fact]
    public void A_client_can_not_speed_up_the_time_of_its_abilities()
    {
        using var match = new EffectMatch(Content);
        var character = match.Spawn(client: 0).OnServer;
        match.Run(1);
        var before = match.Server.Time.LocalTick;
        var inputs = character.AbilityTime.Tick;
        for (var frame = 0; frame < 120; frame++)
        {
            match.Step();
            match.Server.World.Run(() => character.LastReplicateTick += 100);
        }

        Assert.InRange(character.AbilityTime.Tick - inputs, 1u, match.Server.Time.LocalTick - before + 15);
        Assert.Empty(match.Errors);
    }

    /// <summary>
    /// Runs a script and returns the attribute at the end of each tick. "2 boost:3" applies an effect in the second tick, at
    /// level 3, "2 boost=1" makes it last a second, "4 -boost" removes it.
    /// </summary>
    private static List<float> Play(EffectBearer bearer, string script, string watched)
    {
        var assets = bearer.World.Assets;
        var trace = new List<float>();
        var applied = new List<GameplayEffectSpec>();
        var steps = script.Split(", ").Select(use => use.Split(' ', 2)).ToLookup(use => int.Parse(use[0]), use => use[1]);
        bearer.Acts = step =>
        {
            foreach (var use in steps[step])
            {
                var parts = use.Split(':', '=');
                if (parts[0][0] == '-')
                {
                    var gone = applied.First(each => each.GameplayEffect.AssetName == parts[0][1..]);
                    applied.Remove(gone);
                    bearer.Own.RemoveGameplayEffectSpecFromSelf(gone);
                    continue;
                }

                var spec = bearer.Own.MakeOutgoingSpec(assets.Get<GameplayEffectScriptableObject>(parts[0]), use.Contains(':') ? float.Parse(parts[1]) : 1);
                if (use.Contains('='))
                    spec.SetDuration(float.Parse(parts[1])).SetTotalDuration(float.Parse(parts[1]));

                applied.Add(spec);
                bearer.Own.ApplyGameplayEffectSpecToSelf(spec);
            }
        };
        bearer.Acted += _ => trace.Add(bearer.Own.CurrentOf(assets.Get<AttributeScriptableObject>(watched)));
        return trace;
    }
}
