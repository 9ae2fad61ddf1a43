using Borvane.Client.Match.Choice;
using Borvane.Engine;
using Borvane.Game.Character;
using Borvane.Game.Match;
using WQZ;

namespace Borvane.Tests.Client;

public sealed class HeroChoiceTests : IDisposable
{
    private readonly GameMatch match = new();

    public HeroChoiceTests() => match.Run(1);

    private World Client => match.Clients[0];

    public void Dispose() => match.Dispose();

    [Fact]
    public void A_key_chooses_a_hero()
    {
        match.Tap(0, Key.D3);
        Assert.Equal("id_item_hero_bao", FindChosen());
    }

    [Fact]
    public void A_click_chooses_the_hero_whom_it_meets()
    {
        var outlaw = Client.Run(() => Client.Scenes.FindComponent<HeroChoice>()!.Object.Find("stage/id_item_hero_outlaw")!);
        var seen = Client.View.MainCamera!.WorldToScreen(outlaw.Position + Vector3.UnitY);
        Client.Input.Pointer.MoveTo(new(seen.X, seen.Y));
        Client.Input.Pointer.Buttons.Press(MouseButton.Left);
        Assert.Equal("id_item_hero_outlaw", FindChosen());
    }

    [Fact]
    public void A_gamepad_goes_to_a_hero_and_chooses_him()
    {
        var gamepad = Client.Input.Gamepads[0];
        gamepad.IsConnected = true;
        gamepad[GamepadAxis.LeftX] = 1;
        match.Run(0.2);
        gamepad[GamepadAxis.LeftX] = 0;
        match.Run(0.2);
        gamepad.Buttons.Press(GamepadButton.South);
        Assert.Equal("id_item_hero_outlaw", FindChosen());
    }

    [Fact]
    public void Whoever_holds_the_click_that_chose_his_hero_does_not_fire()
    {
        var outlaw = Client.Run(() => Client.Scenes.FindComponent<HeroChoice>()!.Object.Find("stage/id_item_hero_outlaw")!);
        var seen = Client.View.MainCamera!.WorldToScreen(outlaw.Position + Vector3.UnitY);
        Client.Input.Pointer.MoveTo(new(seen.X, seen.Y));
        Client.Input.Pointer.Buttons.Press(MouseButton.Left);
        Assert.Equal("id_item_hero_outlaw", FindChosen());

        var player = Client.Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value!);
        match.Run(3);
        Assert.Equal(player.MaxAmmo.Value, player.CurrentAmmo.Value);

        Client.Input.Pointer.Buttons.Release(MouseButton.Left);
        match.Run(0.2);
        Client.Input.Pointer.Buttons.Press(MouseButton.Left);
        match.RunUntil(() => player.CurrentAmmo.Value < player.MaxAmmo.Value);
    }

    [Theory]
    [InlineData(1280, 1024)]
    [InlineData(960, 1080)]
    public void All_heroes_fit_into_a_narrow_window(int width, int height)
    {
        Client.View.ScreenSize = new(width, height);
        match.Run(0.5);

        var boxes = Client.View.Screen.Boxes.ToArray();
        Assert.NotEmpty(boxes);
        Assert.All(boxes, box => Assert.InRange(box.Place.X, box.Size.X / 2, Client.View.Screen.Size.X - box.Size.X / 2));
    }

    [Fact]
    public void Whoever_fell_sees_no_more_of_the_fight_while_he_chooses()
    {
        using var fight = new GameMatch(bots: 8, isSeen: true);
        var world = fight.Clients[0];
        fight.RunUntil(() => fight.Server.Run(() => ServiceLocator.Resolve<IShrinkingRing>().Round.Value) == 2, atMost: 100);
        var own = fight.Play(0);
        fight.Run(1);
        fight.RunUntil(() => !own.IsAlive.Value, atMost: 100);
        fight.RunUntil(() => world.Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value) is null);
        fight.Run(1);
        Assert.False(world.View.Storm.IsVisible);
        Assert.DoesNotContain(world.View.Bars, bar => bar.IsActiveAndEnabled);

        var outlaw = world.Run(() => world.Scenes.FindComponent<HeroChoice>()!.Object.Find("stage/id_item_hero_outlaw")!);
        Assert.Equal(Animator.HashOf("Menu Stand"), outlaw.Get<Animator>()!.GetState(0).Hash);
    }

    private string? FindChosen()
    {
        PlayerEntity? Player() => Client.Run(() => ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Value);
        match.RunUntil(() => Player() is not null);
        return Player()!.PlayerLoadOutData.Value?.CharacterItemId;
    }
}
