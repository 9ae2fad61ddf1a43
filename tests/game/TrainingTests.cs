using Borvane.Client.Flow;
using Borvane.Client.Match.Entrance;
using Borvane.Client.Match.Hud;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Items;
using Borvane.Game.Match;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>The training scene, which is server and client in one.</summary>
public sealed class TrainingTests : IDisposable
{
    private readonly List<string> troubles = [];
    private readonly World world;

    public TrainingTests()
        : this([])
    {
    }

    private TrainingTests(string[] options)
    {
        world = new(new WorldOptions
        {
            Arguments = ["game", "--scene", "Training", .. options],
            Content = GameContent.All,
            Scenes = ClientScenes.All,
            Templates = ClientScenes.Templates,
            Seed = 1,
        });
        world.Log.Written += entry => troubles.AddRange(entry.Level >= LogLevel.Warning ? [entry.Text] : []);
        world.Run(() =>
        {
            MixedServiceBootStrap.Init();
            ClientModelServiceBootStrap.Initialize();
            ConnectionOptions.Read().Apply();
            world.Scenes.Load(MatchScenes.First);
        });
        Run(4);
    }

    private MatchSessionModel Session => world.Run(ServiceLocator.Resolve<MatchSessionModel>);

    private PlayerEntity? Own => world.Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value);

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_player_trains_with_bots_and_all_respawn()
    {
        Assert.Equal((ServerMatchState.InGame, 4), (Session.MatchState.Value, Session.PlayersInMatch.Count));
        Assert.True(Own is { IsAlive.Value: true });

        foreach (var player in Session.PlayersInMatch.ToArray())
            world.Run(player.ServerCmdKillSelf);

        Run(1);
        Assert.All(Session.PlayersInMatch, player => Assert.False(player.IsAlive.Value));
        Run(8);
        Assert.Equal(4, Session.PlayersInMatch.Count(player => player.IsAlive.Value));
        Assert.True(Own is { IsAlive.Value: true });
        Assert.Empty(troubles);
    }

    [Theory]
    [InlineData("--round-trip", "1")]
    [InlineData("--transport", "websocket")]
    public void Training_always_uses_the_memory_transport(params string[] options)
    {
        using var far = new TrainingTests(options);

        Assert.True(far.Own is { IsAlive.Value: true });
        Assert.All(far.world.Run(() => NetworkManager.Instance!.Server.Transports), transport => Assert.Equal("Memory", transport.TypeName));
    }

    [Fact]
    public void After_a_respawn_the_aircraft_can_be_called_again_and_no_reload_hint_is_shown()
    {
        var sign = Find<KillStreakView>().Root;
        var alert = Find<ReloadView>().ReloadAlertDisplay;
        var own = Own!;
        world.Run(() => own.SetAttributeValue(own.Settings.KillCount, 3));
        for (var waited = 0; waited < 90 && sign.IsActive; waited++)
        {
            own.PlayerInput.Set(Vector2.Zero, own.Position + Vector3.UnitX, waited % 2 == 0 ? CharacterActions.None : CharacterActions.SupportAbility);

            // Keeps the player alive, as the bots attack.
            world.Run(() => own.SetAttributeValue(own.HealthAttribute, 100));
            Run(0.5);
        }

        Assert.False(sign.IsActive);
        world.Run(own.ServerCmdKillSelf);
        for (var waited = 0; waited < 80; waited++)
        {
            Run(0.1);
            Assert.False(alert.IsActiveInHierarchy);
        }

        Assert.True(Own is { IsAlive.Value: true });
        Assert.True(sign.IsActive);
    }

    [Fact]
    public void The_preview_of_a_throw_follows_the_aim_while_the_key_is_held()
    {
        var own = Own!;
        var shown = new List<Vector3>();
        foreach (var way in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ])
        {
            own.PlayerInput.Set(Vector2.Zero, own.Position + way * 6, CharacterActions.GadgetAbility);
            world.Run(() => own.SetAttributeValue(own.HealthAttribute, 100));
            Run(0.3);
            Assert.True(own.GadgetManager.IsGadgetAbilityWindingUp);
            shown.Add(((GadgetProjectileAbilitySpec)own.GadgetManager.GetGadgetAbilitySpec()!).TargetPosition - own.Position);
        }

        Assert.True(shown[0].X > 2 && shown[1].X < -2 && shown[2].Z > 2, string.Join(", ", shown));
    }

    [Fact]
    public void A_weapon_is_offered_only_until_it_is_picked_up()
    {
        var players = world.Run(ServiceLocator.Resolve<PlayerManager>);
        var shotgun = world.Assets.Get<CollectibleData>("data_collectible_shotgun_semiauto_rare");
        world.Run(() => ServiceLocator.Resolve<CollectibleSpawner>().DoSpawnCollectible(shotgun, Own!.Position, Own.Position, isFromSpawner: false, ""));
        Run(0.5);
        Assert.Same(shotgun, players.OnCollectingCollectible.Value?.CollectibleData);

        Run(2);
        Assert.Null(players.OnCollectingCollectible.Value);
        Assert.Same(shotgun, players.OnCollectedCollectible.Value);
    }

    [Fact]
    public void The_number_of_requested_bots_is_limited()
    {
        world.Run(() =>
        {
            for (var i = 0; i < 100; i++)
                ((GymPlayerSpawner)ServiceLocator.Resolve<BorvanePlayerSpawner>()).CmdSpawnBot("id_item_hero_bao");
        });
        Run(1);

        Assert.Equal(11, Session.PlayersInMatch.Count);
    }

    private T Find<T>()
        where T : Component => world.Run(world.Scenes.FindComponent<T>)!;

    private void Run(double seconds)
    {
        for (var frame = 0; frame < seconds * 60; frame++)
            world.Step(1 / 60.0);
    }
}
