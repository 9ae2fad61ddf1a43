using System.Text;
using Borvane.Client.Match.Characters;
using Borvane.Client.Match.Hud;
using Borvane.Engine;
using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Game.Match.Maps;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class CharacterVisibilityTests : IDisposable
{
    // Open ground in the middle of the village.
    private static readonly Vector3 Here = new(0, 0, -26);

    private readonly GameMatch match = new(clients: 2, isSeen: true);
    private readonly PlayerEntity own;
    private readonly PlayerEntity seen;

    public CharacterVisibilityTests()
    {
        (own, _) = (match.Play(0), match.Play(1));
        seen = match.On(1, own);
        match.Place(own, Here);
        match.Run(4);
    }

    public void Dispose() => match.Dispose();

    [Fact]
    public void A_player_in_a_bush_is_hidden_from_others_until_firing()
    {
        Assert.Equal((Layer.Character, Layer.Character, true), Look());

        match.Place(own, match.MiddleOf<Bush>());
        match.Run(0.5);
        Assert.Equal((Layer.FriendlyInCover, Layer.Invisible, false), Look());

        match.Pull(own, Here);
        match.Run(0.5);
        Assert.Equal((Layer.Character, Layer.Character, true), Look());

        match.Run(3);
        Assert.Equal((Layer.FriendlyInCover, Layer.Invisible, false), Look());

        match.Place(own, Here);
        match.Run(0.5);
        Assert.Equal((Layer.Character, Layer.Character, true), Look());
        Assert.Empty(match.Errors);
    }

    [Fact]
    public void Players_in_a_house_see_each_other()
    {
        var room = match.MiddleOf<House>();
        match.Place(own, room);
        match.Run(0.5);
        Assert.Equal((Layer.Character, Layer.NoXray, false), Look());

        var other = match.Clients[1].Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value!);
        match.Place(other, room);
        match.Run(0.5);
        Assert.Equal((Layer.Character, Layer.Character, true), Look());
    }

    [Fact]
    public void Healing_in_a_bush_shows_no_particles_to_others()
    {
        match.Server.Run(() => match.OnServer(own).SetRegeneratingState(true));
        match.RunUntil(() => SparksOnFigure() > 0);

        match.Place(own, match.MiddleOf<Bush>());
        match.Run(2);

        Assert.True(seen.IsRegenerating.Value);
        Assert.Equal(0, SparksOnFigure());
    }

    [Fact]
    public void An_effect_can_be_limited_to_hidden_characters()
    {
        const string Magnitude = """{ "type": "VisibilityBasedModifierMagnitude", "magnitude": 7, """;
        var types = new AssetTypes(typeof(DataAsset).Assembly, typeof(GameAssets).Assembly);
        using var rules = new World(new WorldOptions
        {
            Content = new AssetCatalogue(types, new ContentFile("magnitudes.json", () => Encoding.UTF8.GetBytes($$"""
            [
              {{Magnitude}} "id": "never" },
              {{Magnitude}} "id": "hidden", "visibilityStates": ["HiddenInCover"] },
              {{Magnitude}} "id": "hidden_or_firing", "visibilityStates": ["HiddenInCover", "Attack"] },
              {{Magnitude}} "id": "inside", "checkInBuilding": true },
            ]
            """))),
        });
        var bush = match.MiddleOf<Bush>();
        Assert.Equal("", FindOwnMagnitudes());

        match.Place(own, bush);
        match.Run(0.5);
        Assert.Equal("hidden hidden_or_firing", FindOwnMagnitudes());

        match.Pull(own, Here);
        match.Run(0.5);
        Assert.Equal("hidden_or_firing", FindOwnMagnitudes());

        match.Place(own, match.MiddleOf<House>());
        match.Run(3);
        Assert.Equal("inside", FindOwnMagnitudes());
        Assert.Equal("", FindMagnitudes(null));

        string FindOwnMagnitudes() => FindMagnitudes(match.OnServer(own).ServerAbilitySystemCharacter);

        string FindMagnitudes(AbilitySystemCharacter? source) => match.Server.Run(() =>
        {
            var effect = match.Server.Assets.Get<GameplayEffectScriptableObject>("damage");
            var spec = match.OnServer(own).ServerAbilitySystemCharacter.MakeOutgoingSpec(effect).SetSource(source);
            return string.Join(' ', rules.Assets.All<VisibilityBasedModifierMagnitude>()
                .Where(magnitude => magnitude.CalculateMagnitude(spec) == 7)
                .Select(magnitude => magnitude.AssetName));
        });
    }

    /// <summary>Returns how many particles the other player sees on the character.</summary>
    private int SparksOnFigure()
    {
        var count = 0;
        foreach (var spark in match.Clients[1].View.Sparks.All)
        {
            if (spark.Age < spark.Seconds && Vector3.Distance(spark.Position, seen.Position) < 3)
                count++;
        }

        return count;
    }

    /// <summary>
    /// The layers on which the player and the other player see the character, and whether the other one sees its name.
    /// </summary>
    private (int Own, int Other, bool IsNamed) Look() => (
        own.Get<CharacterVisual>()!.Visual!.Layer,
        seen.Get<CharacterVisual>()!.Visual!.Layer,
        match.Clients[1].Run(ServiceLocator.Resolve<CharacterViewManager>).Views.Any(view => view.Target == seen && view.Plate.Object.IsActive));
}
