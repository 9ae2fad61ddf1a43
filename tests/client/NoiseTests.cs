using Borvane.Client.Match.Noise;
using Borvane.Engine;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Client;

public sealed class NoiseTests : IDisposable
{
    private static readonly Vector3 Here = new(0, 0, -26);

    private readonly GameMatch match = new(bots: 1);
    private readonly PlayerEntity own;

    public NoiseTests()
    {
        own = match.Play(0);
        match.Place(own, Here);
        match.Run(2);
    }

    private World Client => match.Clients[0];

    private NoiseSystem Noise => Client.Run(ServiceLocator.Resolve<NoiseSystemBehaviour>).NoiseSystem;

    public void Dispose() => match.Dispose();

    [Theory]
    [InlineData(22, 0, 22, true)]
    [InlineData(22, 0, 21.9f, false)]
    [InlineData(0, -60, 100, true)]
    [InlineData(5, 2, 22, false)]
    public void Shots_that_are_heard_but_not_seen_get_an_indicator(float east, float north, float range, bool isShown)
    {
        TriggerNoise(1000, new(east, 8, north), range);
        Assert.Equal(isShown, Noise.TryGetNoiseIndicator(1000, out _));
    }

    [Fact]
    public void The_player_s_own_shots_get_no_indicator()
    {
        TriggerNoise(own.ObjectId, new(30, 0, 0), 100);
        Assert.False(Noise.TryGetNoiseIndicator(own.ObjectId, out _));
    }

    [Fact]
    public void Each_shooter_has_one_indicator_which_every_shot_renews()
    {
        var seconds = TriggerNoise(1000, new(30, 0, 0), 100).NoiseLevelCurve.Length;
        Noise.TryGetNoiseIndicator(1000, out var indicator);
        match.Run(seconds * 0.7);
        TriggerNoise(1000, new(30, 0, 0), 100, lengthening: 1);
        match.Run(seconds * 1.9);
        Assert.True(Noise.TryGetNoiseIndicator(1000, out var renewed));
        Assert.Same(indicator, renewed);

        Client.Run(() => ServiceLocator.Resolve<MatchSessionModel>().MatchState.Value = ServerMatchState.EndGame);
        match.Run(seconds * 0.2);
        Assert.False(Noise.TryGetNoiseIndicator(1000, out _));
    }

    [Fact]
    public void Players_without_a_character_see_no_indicators()
    {
        match.Server.Run(match.OnServer(own).ServerCmdKillSelf);
        match.Run(0.5);
        TriggerNoise(1000, new(30, 0, 0), 100, lengthening: 100);
        Assert.True(Noise.TryGetNoiseIndicator(1000, out var indicator));
        match.RunUntil(() => Client.Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value) is null);
        match.Run(0.1);
        Assert.False(indicator.IsShowing);
    }

    [Fact]
    public void A_bot_that_fires_out_of_sight_gets_an_indicator()
    {
        var bot = match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Single(player => !player.IsHumanPlayer));
        match.Server.Run(() =>
        {
            bot.Get<BotMind>()!.IsEnabled = false;
            bot.Position = Here + new Vector3(20, 0, 0);
            bot.Object.Add(new NoiseDummyBehaviour())
                .StartRandomFiringWithWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>("assaultrifle_fullauto_normal"));
        });

        match.RunUntil(() => Noise.TryGetNoiseIndicator(bot.ObjectId, out _));
    }

    private NoiseProfile TriggerNoise(int shooter, Vector3 from, float range, float lengthening = 0) => Client.Run(() =>
    {
        var profile = Client.Assets.Get<NoiseProfile>("noise_medium");
        Client.Assets.Get<NoiseEvent>("noise_event").TriggerClient(new()
        {
            NoiseDurationModifier = lengthening,
            NoiseRange = range,
            SourcePosition = Here + from,
            SourceId = shooter,
            NoiseProfile = profile,
        });
        return profile;
    });
}
