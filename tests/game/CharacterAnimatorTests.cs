using Borvane.Client.Match.Characters;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;
using static Borvane.Animation.Generated.CharacterAnimatorLayers;
using static Borvane.Animation.Generated.CharacterAnimatorParameterHash;
using static Borvane.Animation.Generated.CharacterAnimatorStatesHash;

namespace Borvane.Tests.Game;

public sealed class CharacterAnimatorTests
{
    [Fact]
    public void All_players_see_a_player_run_fire_and_die()
    {
        using var match = new GameMatch(clients: 2, new LinkConditions(RoundTrip: 100, Loss: 0.03));
        var own = match.Play(0, "id_item_hero_ruby");
        match.Run(2);
        var seen = match.Clients[1].Run(() => ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Single(each => each.ObjectId == own.ObjectId));
        var onServer = match.Server.Run(() => ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.Single(each => each.ObjectId == own.ObjectId));
        PlayerEntity[] peers = [own, seen, onServer];

        Assert.Equal("ruby", own.Get<CharacterVisual>()!.Visual!.Get<ModelView>()!.Model.Name);
        Assert.NotNull(seen.CharacterAnimator.WeaponVisualRx.Value);
        Assert.Equal(seen.CharacterAnimator.RightWeaponBone, seen.CharacterAnimator.WeaponVisualRx.Value.Object.Parent);

        own.PlayerInput.Set(Vector2.UnitX, own.Position + new Vector3(20, 0, 0), CharacterActions.None);
        match.Run(0.6);
        Assert.All(peers, peer => Assert.Equal(ANIMATOR_BASE_LAYER_STATE_LOCOMOTION, StateOf(peer, BASE_LAYER)));
        Assert.All(peers, peer => Assert.InRange(peer.CharacterAnimator.MoveSpeed, 4, 6.5f));

        own.PlayerInput.Set(Vector2.Zero, own.Position + new Vector3(20, 0, 0), CharacterActions.Attack);
        var fired = 0;
        for (var i = 0; i < 40; i++)
        {
            match.Run(0.05);
            fired += StateOf(seen, UPPER_BODY) == ANIMATOR_UPPER_BODY_STATE_ATTACK_LOOP ? 1 : 0;
        }

        Assert.True(fired > 3, $"The other player saw the firing animation in only {fired} of 40 steps.");

        match.Server.Run(onServer.ServerCmdKillSelf);
        match.Run(1.2);
        Assert.All(peers, peer => Assert.Equal(ANIMATOR_FULL_BODY_END_MATCH_STATE_DEATH, StateOf(peer, FULL_BODY_END_MATCH)));
        Assert.Empty(match.Errors);
    }

    /// <summary>The owner sends the animation of the arms, the server sends the weapon: either may arrive first.</summary>
    [Fact]
    public void A_weapon_that_arrives_during_its_change_is_shown()
    {
        using var match = new GameMatch();
        var own = match.Play(0);
        match.Run(2);
        own.World.Run(() => own.CharacterAnimator.NetworkAnimator.SetTrigger(ANIMATOR_TRIGGER_PARAM_TRIGGER_WEAPON_SWITCH));
        match.RunUntil(() => StateOf(own, UPPER_BODY) == ANIMATOR_UPPER_BODY_STATE_RETRIEVE_WEAPON);
        match.Run(0.05);
        match.Server.Run(() => match.OnServer(own).WeaponManager.EquipWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>("sniperrifle_awp_normal")));
        match.Run(1);

        Assert.Equal("weapon_sniperrifle_awp_normal", own.CharacterAnimator.WeaponVisualRx.Value!.Id);
    }

    /// <summary>Another animation or a lost packet may hide the change of the weapon.</summary>
    [Fact]
    public void A_new_weapon_is_shown_even_without_the_animation_of_its_change()
    {
        using var match = new GameMatch();
        var own = match.Play(0);
        match.Run(2);
        match.Server.Run(() => match.OnServer(own).WeaponManager.EquipWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>("sniperrifle_awp_normal")));
        match.Run(1.5);

        Assert.Equal("weapon_sniperrifle_awp_normal", own.CharacterAnimator.WeaponVisualRx.Value!.Id);
    }

    [Fact]
    public void All_players_see_the_winner_s_pose()
    {
        using var match = new GameMatch(clients: 2, bots: 1);
        var own = match.OnServer(match.Play(0));
        var bot = match.Server.Run(() => ServiceLocator.Resolve<MatchSessionModel>().PlayersInMatch.Single(player => !player.IsHumanPlayer));
        match.Run(1);
        foreach (var winner in (PlayerEntity[])[own, bot])
        {
            match.Server.Run(winner.SetVictory);
            match.Run(1);
            Assert.All(
                [winner, match.On(0, winner), match.On(1, winner)],
                peer => Assert.Equal(ANIMATOR_FULL_BODY_END_MATCH_STATE_VICTORY, StateOf(peer, FULL_BODY_END_MATCH)));
        }

        Assert.Empty(match.Errors);
    }

    private static int StateOf(PlayerEntity character, int layer) => character.CharacterAnimator.NetworkAnimator.Animator.GetState(layer).Hash;
}
