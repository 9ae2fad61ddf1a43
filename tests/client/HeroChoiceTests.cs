using Borvane.Client.Match.Choice;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Core;
using WQZ;

namespace Borvane.Tests.Client;

public sealed class HeroChoiceTests : IDisposable
{
    private readonly WholeMatches matches = new();
    private readonly World client;

    public HeroChoiceTests()
    {
        client = matches.AddClient(hero: null);
        matches.RunUntil(() => Stage is { IsActive: true });
        matches.Run(1);
    }

    private SceneObject? Stage => client.Run(() => client.Scenes.FindComponent<HeroChoice>()?.Object.Find("stage"));

    public void Dispose() => matches.Dispose();

    [Fact]
    public void A_key_chooses_a_hero_who_then_plays()
    {
        client.Input.Keyboard.Press(Key.D3);
        Assert.Equal("id_item_hero_bao", FindChosen());
        matches.RunTo(ServerMatchState.InGame);
        Assert.Equal("id_item_hero_bao", matches.Session.PlayersInMatch.Single(player => player.IsHumanPlayer).PlayerLoadOutData.Value!.CharacterItemId);
        Assert.False(Stage!.IsActive);
    }

    [Fact]
    public void A_click_chooses_the_hero_whom_it_meets()
    {
        var seen = client.View.MainCamera!.WorldToScreen(Stage!.Find("id_item_hero_outlaw")!.Position + Vector3.UnitY);
        client.Input.Pointer.MoveTo(new(seen.X, seen.Y));
        client.Input.Pointer.Buttons.Press(MouseButton.Left);
        Assert.Equal("id_item_hero_outlaw", FindChosen());
    }

    [Fact]
    public void A_gamepad_goes_to_a_hero_and_chooses_him()
    {
        var gamepad = client.Input.Gamepads[0];
        gamepad.IsConnected = true;
        gamepad[GamepadAxis.LeftX] = 1;
        matches.Run(0.2);
        gamepad[GamepadAxis.LeftX] = 0;
        matches.Run(0.2);
        gamepad.Buttons.Press(GamepadButton.South);
        Assert.Equal("id_item_hero_outlaw", FindChosen());
    }

    [Fact]
    public void Whoever_holds_the_click_that_chose_his_hero_does_not_fire()
    {
        var seen = client.View.MainCamera!.WorldToScreen(Stage!.Find("id_item_hero_outlaw")!.Position + Vector3.UnitY);
        client.Input.Pointer.MoveTo(new(seen.X, seen.Y));
        client.Input.Pointer.Buttons.Press(MouseButton.Left);
        matches.RunTo(ServerMatchState.InGame);
        matches.Run(3);

        var player = client.Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value!);
        Assert.Equal(player.MaxAmmo.Value, player.CurrentAmmo.Value);

        client.Input.Pointer.Buttons.Release(MouseButton.Left);
        matches.Run(0.2);
        client.Input.Pointer.Buttons.Press(MouseButton.Left);
        matches.RunUntil(() => player.CurrentAmmo.Value < player.MaxAmmo.Value);
    }

    [Theory]
    [InlineData(1280, 1024)]
    [InlineData(960, 1080)]
    public void All_heroes_fit_into_a_narrow_window(int width, int height)
    {
        client.View.ScreenSize = new(width, height);
        matches.Run(0.5);

        var boxes = client.View.Screen.Items.ToArray().Where(item => item.Kind == ScreenItemKind.Box).ToArray();
        Assert.NotEmpty(boxes);
        Assert.All(boxes, box => Assert.InRange(box.Place.X, box.Size.X / 2, client.View.Screen.Size.X - box.Size.X / 2));
    }

    private string? FindChosen()
    {
        CharacterItemData? Chosen() => client.Run(() => ServiceLocator.Resolve<PlayerLoadOutSelectionModel>().SelectedHeroCharacterItemData.Value);
        matches.RunUntil(() => Chosen() is not null);
        return Chosen()!.Id;
    }
}
