using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Match.Maps;
using Borvane.Network;
using Borvane.Protocol.Assets;
using Numbers = Borvane.Tests.Content.Numbers;

namespace Borvane.Tests.Game;

/// <summary>
/// Checks each perk in a match: it does what its text says, under the right conditions, and has no effect on the next player with
/// the same pooled character.
/// </summary>
public sealed class PerkTests : IDisposable
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);

    private static readonly Dictionary<string, Trial> Trials = new()
    {
        ["ace_invigorated"] = new(test => test.hero.MaxHealth.Value, More),
        ["ace_thick_skin"] = new(test => test.hero.MaxArmour.Value, More),
        ["aid_indomitable"] = new(test => test.ArmourWhenHurtTo(0.3f), More) { Inactive = test => test.ArmourWhenHurtTo(0.31f) },
        ["aid_quick_fix"] = new(test => test.HealthASecond(test.MiddleOfBush), More) { Inactive = test => test.HealthASecond(Here) },
        ["covert_assassin"] = new(test => test.CriticalShare(), (_, _) => 1),
        ["covert_brawler"] = new(test => test.Damage(distance: 3.9f), MorePercent) { Inactive = test => test.Damage(distance: 4.5f) },
        ["covert_last_ditch"] = new(test => test.Speed(health: 0.3f), MorePercent) { Inactive = test => test.Speed(health: 0.31f), Tolerance = 0.02 },
        ["gunner_fully_loaded"] = new(test => test.Shots(), MorePercent),
        ["gunner_low_blow"] = new(test => test.CriticalDamage() / test.Damage() * 100, (_, number) => number),
        ["gunner_quick_reload"] = new(test => test.ReloadTime(), LessPercent) { Tolerance = 0.04 },
        ["gunner_vampire"] = new(test => test.HealthForDamage(), More),
        ["technician_bloodthirst"] = new(test => test.GainForKill(hero => hero.Health.Value), More),
        ["technician_desperado"] = new(test => test.DamageAfterHit(seconds: 2.5), MorePercent) { Inactive = test => test.DamageAfterHit(seconds: 3.1) },
        ["technician_efficient_takedown"] = new(test => test.GainForKill(hero => hero.CurrentAmmo.Value), (without, number) => without + Math.Round(12 * number / 100)),
    };

    private readonly GameMatch match = new(clients: 2);
    private readonly List<DamageEventContext> hits = [];
    private PlayerEntity hero = null!;
    private PlayerEntity rival = null!;
    private double number;

    public PerkTests() => match.Server.Assets.Get<DamageEvent>("damage_event").OnServerTrigger += hits.Add;

    public static TheoryData<string> Families => [.. Trials.Keys];

    private Vector3 MiddleOfBush
    {
        get
        {
            var place = match.Server.Assets.Get<MapData>(MapScene.Village.Name).Pieces.OfType<Bush>().First().At;
            return new(place.X, 0, place.Y);
        }
    }

    public void Dispose() => match.Dispose();

    [Theory]
    [MemberData(nameof(Families))]
    public void A_perk_does_what_its_text_says_and_ends_with_its_owner(string family)
    {
        var trial = Trials[family];
        foreach (var perk in new[] { $"perk_{family}_01", $"perk_{family}_05" })
        {
            number = Numbers.In(match.Clients[0].Run(() => World.Current.Translations[$"{perk}_desc"])).First();
            var (with, inactiveWith) = Try(trial, perk);
            var (without, inactiveWithout) = Try(trial);
            Assert.Equal(trial.Expected(without, number), with, trial.Tolerance);
            Assert.NotEqual(without, with, trial.Tolerance);
            Assert.Equal(inactiveWithout, inactiveWith, trial.Tolerance);
        }

        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Perks_give_whole_rounds_of_ammunition()
    {
        Begin(["perk_gunner_fully_loaded_01", "perk_technician_efficient_takedown_01"]);
        Take("pistol_revolver_normal");
        Assert.Equal((7, 7), (hero.CurrentAmmo.Value, hero.MaxAmmo.Value));
        Assert.Equal(0, GainForKill(hero => hero.CurrentAmmo.Value));
    }

    [Fact]
    public void Armour_from_a_perk_never_exceeds_the_maximum()
    {
        Begin(["perk_aid_indomitable_05"]);
        Set(hero, "Armour", hero.MaxArmour.Value);
        match.Run(0.3);
        Set(hero, "Health", hero.MaxHealth.Value * 0.3f);
        match.Run(0.3);
        Assert.Equal(hero.MaxArmour.Value, match.OnServer(hero).Armour.Value);
    }

    [Fact]
    public void All_players_see_the_perks_of_others_until_they_are_gone()
    {
        Begin(["perk_gunner_vampire_02", "perk_aid_quick_fix_01"]);
        var seen = match.On(1, hero).AbilityManager.PerksAbilitySpecs;
        Assert.Equal(["perk_gunner_vampire_02", "perk_aid_quick_fix_01"], seen.Select(perk => perk!.Ability.AssetName));
        Assert.All(seen, perk => Assert.Equal(hero.ObjectId, perk!.Owner.ObjectId));

        Begin([]);
        Assert.Empty(match.On(1, hero).AbilityManager.PerksAbilitySpecs);
        Assert.Empty(match.OnServer(hero).AbilityManager.PerksSlotData);
    }

    private static double More(double without, double number) => without + number;

    private static double MorePercent(double without, double number) => without * (1 + number / 100);

    private static double LessPercent(double without, double number) => without * (1 - number / 100);

    /// <summary>Measures a trial with the given perks, in a new life of the same pooled character.</summary>
    private (double Value, double Inactive) Try(Trial trial, params string[] perks)
    {
        Begin(perks);
        var value = trial.Measure(this);
        if (trial.Inactive is null)
            return (value, 0);

        Begin(perks);
        return (value, trial.Inactive(this));
    }

    private void Begin(string[] perks)
    {
        var body = hero is null ? null : match.OnServer(hero);
        if (body is not null)
        {
            match.Server.Run(() => NetworkManager.Instance!.Objects.Despawn(body.Object));
            match.RunUntil(() => !hero!.IsValid);
        }

        var loadOut = match.Server.Run(() => OpenMatch.NewLoadOut("id_item_hero_denim", perks));
        loadOut.CharacterDynamicData = new CharacterDynamicData();
        hero = match.Play(0, loadOut);
        Assert.Same(body ?? match.OnServer(hero), match.OnServer(hero));
        if (rival is not { IsValid: true })
            rival = match.Play(1);

        match.Place(hero, Here);
        match.Place(rival, Here + 3 * Vector3.UnitX);
        match.Run(2.5);
        Set(hero, "CriticalChance", 0);
        Set(rival, "CriticalChance", 0);
        Set(rival, "Luck", 0);
    }

    private void Set(PlayerEntity character, string attribute, float value) => match.Server.Run(() =>
        match.OnServer(character).SetAttributeValue(match.Server.Assets.Get<AttributeScriptableObject>(attribute), value));

    private void Refresh(PlayerEntity character)
    {
        Set(character, "Armour", 0);
        Set(character, "Health", character.MaxHealth.Value);
    }

    /// <summary>Fires one shot, and returns its damage event.</summary>
    private DamageEventContext Shoot(PlayerEntity shooter, PlayerEntity target)
    {
        Refresh(target);
        Set(shooter, "Ammo", shooter.MaxAmmo.Value);
        hits.Clear();
        match.Pull(shooter, target.Position);
        match.RunUntil(() => hits.Count > 0);
        match.Run(0.3);
        return hits[0];
    }

    private double Damage(float distance = 3)
    {
        match.Place(rival, Here + distance * Vector3.UnitX);
        match.Run(0.5);
        return Shoot(hero, rival).Damage;
    }

    private double CriticalDamage()
    {
        Set(hero, "CriticalChance", 1);
        var damage = Damage();
        Set(hero, "CriticalChance", 0);
        return damage;
    }

    /// <summary>Sets the base chance so that the bonus in the perk's text raises it to 100%.</summary>
    private double CriticalShare()
    {
        Set(hero, "CriticalChance", (float)(1.0001 / (1 + number / 100)));
        return Enumerable.Range(0, 25).Count(_ => Shoot(hero, rival).CriticalMultiplier > 1) / 25.0;
    }

    private double ArmourWhenHurtTo(float health)
    {
        Set(hero, "Armour", 0);
        match.Run(0.1);
        Set(hero, "Health", hero.MaxHealth.Value * health);
        match.Run(0.3);
        return hero.Armour.Value;
    }

    private double HealthASecond(Vector3 place)
    {
        match.Place(hero, place);
        Set(hero, "Health", 50);
        match.Run(1.5);
        var before = hero.Health.Value;
        match.Run(6);
        return (hero.Health.Value - before) / 6;
    }

    private double Speed(float health)
    {
        Set(hero, "Health", hero.MaxHealth.Value * health);
        hero.PlayerInput.Set(Vector2.UnitY, Here, CharacterActions.None);
        match.Run(0.5);
        var from = hero.Position;
        match.Run(1);
        var distance = Vector3.Distance(from, hero.Position);
        hero.PlayerInput.Set(Vector2.Zero, Here, CharacterActions.None);
        return distance;
    }

    /// <summary>Returns the number of shots until the magazine is empty.</summary>
    private double Shots()
    {
        Take("machinegun_light_normal");
        var full = hero.CurrentAmmo.Value;
        hero.PlayerInput.Set(Vector2.Zero, Here - Vector3.UnitX, CharacterActions.Attack);
        match.RunUntil(() => hero.CurrentAmmo.Value < 1);
        match.Run(0.5);
        return full - hero.CurrentAmmo.Value;
    }

    private double ReloadTime()
    {
        Take("machinegun_light_normal");
        match.Pull(hero, Here - Vector3.UnitX);
        match.Run(0.5);
        hero.PlayerInput.Set(Vector2.Zero, Here - Vector3.UnitX, CharacterActions.Reload);
        match.RunUntil(() => match.OnServer(hero).IsReloading.Value);
        hero.PlayerInput.Set(Vector2.Zero, Here - Vector3.UnitX, CharacterActions.None);
        var from = match.Time;
        match.RunUntil(() => !match.OnServer(hero).IsReloading.Value);
        return match.Time - from;
    }

    private void Take(string weapon)
    {
        var taken = match.Server.Assets.Get<WeaponAbilityScriptableObject>(weapon);
        match.Server.Run(() => match.OnServer(hero).CharacterInventory.OnPickupWeapon(taken));
        match.RunUntil(() => hero.WeaponManager.WeaponAbility.Value?.AssetName == weapon);
        match.Run(1);
    }

    /// <summary>Returns the health that is gained for each 100 damage.</summary>
    private double HealthForDamage()
    {
        Set(hero, "Health", 50);
        match.Run(0.3);
        var before = hero.Health.Value;
        var damage = Shoot(hero, rival).Damage;
        return (hero.Health.Value - before) / damage * 100;
    }

    private double DamageAfterHit(double seconds)
    {
        Shoot(rival, hero);
        match.Run(seconds - 0.3);
        return Shoot(hero, rival).Damage;
    }

    private double GainForKill(Func<PlayerEntity, float> value)
    {
        Set(hero, "Health", 50);
        Set(hero, "Ammo", 2);
        match.Run(0.3);
        var before = value(hero);
        Refresh(rival);
        Set(rival, "Health", 1);
        match.Pull(hero, rival.Position);
        match.RunUntil(() => !rival.IsAlive.Value);
        match.Run(0.3);
        var gained = value(hero) - before;
        match.RunUntil(() => !rival.IsValid);
        return gained;
    }

    /// <param name="Measure">Measures the value that the text describes.</param>
    /// <param name="Expected">Computes the expected value from that without the perk and the first number in the text.</param>
    private sealed record Trial(Func<PerkTests, double> Measure, Func<double, double, double> Expected)
    {
        /// <summary>Measures the same value under conditions in which the perk must have no effect.</summary>
        public Func<PerkTests, double>? Inactive { get; init; }

        public double Tolerance { get; init; } = 0.001;
    }
}
