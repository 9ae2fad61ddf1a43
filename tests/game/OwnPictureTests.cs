using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

/// <summary>How smoothly players on a bad connection see their own hero while it uses its abilities.</summary>
public sealed class OwnPictureTests
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);

    [Theory]
    [InlineData("dodge_roll", CharacterActions.HeroAbility)]
    [InlineData("dash", CharacterActions.HeroAbility)]
    [InlineData("charge", CharacterActions.HeroAbility)]
    [InlineData("flying_kick", CharacterActions.HeroAbility)]
    [InlineData("", CharacterActions.GadgetAbility)]
    [InlineData("", CharacterActions.SupportAbility)]
    public void A_player_s_own_hero_never_jumps_on_the_screen_when_it_uses_abilities(string move, CharacterActions action)
    {
        using var match = new GameMatch(clients: 1, new LinkConditions(RoundTrip: 150, Loss: 0.05));
        var loadOut = match.Server.Run(() => OpenMatch.NewLoadOut());
        if (action == CharacterActions.HeroAbility)
            loadOut.CharacterDynamicData = new() { HeroAbilityId = move };

        var hero = match.Play(0, loadOut);
        match.Place(hero, Here);
        match.Server.Run(() => match.OnServer(hero).SetAttributeValue(hero.Settings.KillCount, 3));
        match.Run(14);
        var farthest = 0f;
        hero.Get<OwnerSmoothing>()!.WasCorrected += metres => farthest = MathF.Max(farthest, metres);

        var isUsed = false;
        for (var i = 0; i < 8; i++)
        {
            // Changes the direction, so that the hero stays on open ground.
            var way = new Vector2(hero.Position.X > Here.X ? -1 : 1, 0);
            var ahead = hero.Position + new Vector3(way.X, 0, 0) * 6;
            hero.PlayerInput.Set(way, ahead, CharacterActions.None);
            match.Run(0.4);
            hero.PlayerInput.Set(way, ahead, action);
            match.Run(0.1);
            hero.PlayerInput.Set(way, ahead, CharacterActions.None);
            match.Run(0.1);
            isUsed |= hero.IsMovementAbilityActive.Value || hero.IsThrowingGadget.Value;
            match.Run(1.5);
            isUsed |= match.Clients[0].Run(() => ServiceLocator.Resolve<InstancesManager<AircraftEntity>>().Instances.Count > 0);
        }

        Assert.True(isUsed);
        Assert.InRange(farthest, 0, 0.05f);

        // A hero that is pushed away still moves on its own screen.
        match.Place(hero, Here + Vector3.UnitZ);
        match.Run(1);
        Assert.True(farthest > 0.5f);
        Assert.Empty(match.Errors);
    }
}
