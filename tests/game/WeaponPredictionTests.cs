using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>Ammunition and cooldown as the player sees them, frame by frame, on a connection with a long delay.</summary>
public sealed class WeaponPredictionTests
{
    private static readonly Vector3 Here = new(0, 0, -26);
    private readonly List<(float Ammo, float Cooldown)> seen = [];

    [Theory]
    [InlineData("pistol_semiautohandgun_normal", 0)]
    [InlineData("shotgun_sawedoff_normal", 0)]
    [InlineData("assaultrifle_fullauto_normal", 0)]
    [InlineData("assaultrifle_fullauto_normal", 40)]
    [InlineData("machinegun_light_normal", 40)]
    public void Ammunition_and_cooldown_change_at_once_and_never_flicker(string weapon, double jitter)
    {
        using var match = new GameMatch(clients: 1, new LinkConditions(RoundTrip: 150, Loss: 0.05, Jitter: jitter));
        var own = Arm(match, weapon);
        var random = new Random(5);
        while (own.CurrentAmmo.Value >= 1)
        {
            seen.Clear();
            Play(match, own, CharacterActions.Attack, 1 / 30.0);
            Assert.True(seen[^1].Cooldown > 0, "the trigger was pulled, and nothing happened in the next tick");

            Play(match, own, CharacterActions.Attack, random.NextDouble());
            Play(match, own, CharacterActions.None, 1);
            AssertOnlyFalls(seen.Select(frame => frame.Ammo));
            AssertOnlyFalls(seen.SkipWhile(frame => frame.Cooldown == 0).Select(frame => frame.Cooldown));
            Assert.Equal(match.OnServer(own).CurrentAmmo.Value, own.CurrentAmmo.Value);
        }

        Assert.Empty(match.Errors);
    }

    [Fact]
    public void A_shot_refused_by_the_server_is_undone_once()
    {
        using var match = new GameMatch(clients: 1, new LinkConditions(RoundTrip: 150, Loss: 0.05));
        var own = Arm(match, "shotgun_sawedoff_normal");
        match.Server.Run(() => match.OnServer(own).ServerAbilitySystemCharacter.ApplyOwn(match.Server.Assets.Get<GameplayEffectScriptableObject>("stunned")));
        Play(match, own, CharacterActions.None, 0.02);
        Play(match, own, CharacterActions.Attack, 0.1);
        Play(match, own, CharacterActions.None, 1);

        Assert.Equal([2, 1, 2], Changes(seen.Select(frame => frame.Ammo)));
        Assert.Equal([false, true, false], Changes(seen.Select(frame => frame.Cooldown > 0)));
        Assert.Equal(2, match.OnServer(own).CurrentAmmo.Value);
        Assert.All(match.Errors, trouble => Assert.Contains("misprediction", trouble));
    }

    [Theory]
    [InlineData("stunned", 1)]
    [InlineData("dodge_roll.onCastGameplayEffect", 0.4f)]
    public void Continuous_fire_pauses_while_firing_is_blocked_and_then_continues(string effect, float seconds)
    {
        using var match = new GameMatch(clients: 1, new LinkConditions(RoundTrip: 100));
        var own = Arm(match, "machinegun_light_normal");
        var shots = new List<double>();
        match.Server.Assets.Get<NoiseEvent>("noise_event").OnServerTrigger += _ => shots.Add(match.Time);
        Play(match, own, CharacterActions.Attack, 0.5);
        match.Server.Run(() => match.OnServer(own).ServerAbilitySystemCharacter.ApplyOwn(match.Server.Assets.Get<GameplayEffectScriptableObject>(effect)));
        var begin = match.Time;
        Play(match, own, CharacterActions.Attack, 2);

        Assert.InRange(shots.First(shot => shot > begin + 0.05) - begin, seconds, seconds + 0.4);
    }

    [Fact]
    public void Ammunition_never_jumps_back_on_a_slow_connection()
    {
        using var match = new GameMatch(clients: 1, new LinkConditions(RoundTrip: 500, Loss: 0.05));
        var own = Arm(match, "machinegun_light_normal");
        for (var burst = 0; burst < 10; burst++)
        {
            Play(match, own, CharacterActions.Attack, 0.3);
            Play(match, own, CharacterActions.None, 1);
        }

        AssertOnlyFalls(seen.Select(frame => frame.Ammo));
    }

    [Fact]
    public void A_short_click_fires_the_machine_gun()
    {
        using var match = new GameMatch(clients: 1);
        var own = Arm(match, "machinegun_light_normal");
        var full = own.CurrentAmmo.Value;
        Play(match, own, CharacterActions.Attack, 0.09);
        Play(match, own, CharacterActions.None, 0.5);

        Assert.InRange(full - match.OnServer(own).CurrentAmmo.Value, 1, 2);
    }

    [Fact]
    public void Effects_do_not_run_before_the_match_starts()
    {
        using var match = new GameMatch(clients: 1);
        var state = match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().MatchState);
        match.Server.Run(() => state.Value = ServerMatchState.Starting);
        match.RunUntil(() => GameMatch.StateOf(match.Clients[0]) == ServerMatchState.Starting);
        var own = match.Play(0);
        var full = SecondsLeft(match.OnServer(own));
        match.Run(3);
        Assert.Equal((full, full), (SecondsLeft(match.OnServer(own)), SecondsLeft(own)));

        match.Server.Run(() => state.Value = ServerMatchState.InGame);
        match.Run(3);
        Assert.InRange(full - SecondsLeft(match.OnServer(own)), 2.9f, 3.1f);
        Assert.Equal(SecondsLeft(match.OnServer(own)), SecondsLeft(own), 0.1f);
    }

    /// <summary>Returns the seconds until the hero's ability is ready.</summary>
    private static float SecondsLeft(PlayerEntity character)
    {
        var cooldown = character.AbilityManager.GetAbilitySpec(AbilityType.HeroAbility)!.Value!.Ability.Cooldown;
        return character.ServerAbilitySystemCharacter.AppliedGameplayEffects
            .Single(stored => stored.spec.GameplayEffect == cooldown).spec.DurationRemaining;
    }

    private static PlayerEntity Arm(GameMatch match, string weapon)
    {
        var own = match.Play(0);
        match.Place(own, Here);
        match.Run(3);
        match.Server.Run(() =>
        {
            var server = match.OnServer(own);
            server.WeaponManager.EquipWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>(weapon));
            server.SetAttributeValue(server.AmmoAttribute, 1000);
        });
        match.Run(2);
        return own;
    }

    private void Play(GameMatch match, PlayerEntity own, CharacterActions actions, double seconds)
    {
        own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX, actions);
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            match.Step();
            seen.Add((own.CurrentAmmo.Value, match.Clients[0].Run(() => own.WeaponManager.GetAbilitySpec()!.CheckCooldown().TimeRemaining)));
        }
    }

    private static void AssertOnlyFalls(IEnumerable<float> values)
    {
        var changes = Changes(values);
        Assert.Equal(changes.OrderDescending(), changes);
    }

    private static List<T> Changes<T>(IEnumerable<T> values)
    {
        var changes = new List<T>();
        foreach (var value in values)
        {
            if (changes.Count == 0 || !Equals(changes[^1], value))
                changes.Add(value);
        }

        return changes;
    }
}
