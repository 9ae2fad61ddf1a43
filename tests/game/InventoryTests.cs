using Borvane.Engine;
using Borvane.Game.Bots;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;
using Borvane.Network;
using WQZ;

namespace Borvane.Tests.Game;

public sealed class InventoryTests
{
    private static readonly Vector3 Here = new(0, 0, -26);

    [Fact]
    public void A_weapon_keeps_its_ammunition_and_changing_it_cancels_a_reload()
    {
        using var match = new GameMatch();
        var own = match.Play(0);
        match.Place(own, Here);
        match.Run(2);
        var server = match.OnServer(own);
        match.Server.Run(() => server.CharacterInventory.OnPickupWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>("shotgun_semiauto_normal")));
        match.Run(1.5);
        Assert.Equal((2, 6), InHand());

        Fire(2);
        Change(1);
        Assert.Equal((1, 12), InHand());
        Fire(3);
        own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX, CharacterActions.Reload);
        match.Run(0.2);
        own.PlayerInput.Set(Vector2.Zero, Here + Vector3.UnitX, CharacterActions.None);
        Assert.True(own.IsReloading.Value);

        Change(2);
        Assert.Equal((2, 4), InHand());
        Assert.False(own.IsReloading.Value);
        match.Run(3);
        Assert.Equal((2, 4), InHand());
        Change(1);
        Assert.Equal((1, 9), InHand());
        Assert.Empty(match.Errors);

        void Fire(int shots)
        {
            for (var shot = 0; shot < shots; shot++)
            {
                match.Pull(own, Here + Vector3.UnitX);
                match.Run(0.6);
            }
        }

        void Change(int slot)
        {
            match.Server.Run(() => server.CharacterInventory.SwapToSlot(slot));
            match.Run(1);
        }

        (int Slot, int Ammo) InHand()
        {
            Assert.Equal(server.CurrentAmmo.Value, own.CurrentAmmo.Value);
            return (own.CharacterInventory.CurrentSelectedSlotIndex.Value, (int)own.CurrentAmmo.Value);
        }
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.35)]
    [InlineData(0.45)]
    public void A_weapon_picked_up_during_a_change_is_equipped_after_it(double seconds)
    {
        using var match = new GameMatch(clients: 1, new LinkConditions(RoundTrip: 100));
        var own = match.Play(0);
        match.Place(own, Here);
        match.Run(2);
        var server = match.OnServer(own);
        PickUp("shotgun_semiauto_normal");
        match.Run(2);
        match.Tap(0, Key.D1);
        match.Run(seconds);
        PickUp("pistol_revolver_normal");
        match.Run(2);

        Assert.Equal("pistol_revolver_normal", server.CurrentWeaponId);
        Assert.Equal((1, 6), (own.CharacterInventory.CurrentSelectedSlotIndex.Value, own.CurrentAmmo.Value));

        void PickUp(string weapon) =>
            match.Server.Run(() => server.CharacterInventory.OnPickupWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>(weapon)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(150)]
    public void A_life_starts_with_a_loaded_weapon_and_bots_load_weapons_that_they_pick_up(double roundTrip)
    {
        using var match = new GameMatch(clients: 1, new LinkConditions(roundTrip), bots: 1);
        var own = match.Play(0);
        var bot = match.Server.Run(() => ServiceLocator.Resolve<InstancesManager<PlayerEntity>>().Instances.First(character => !character.IsHumanPlayer));
        for (var frame = 0; frame < 60; frame++)
        {
            match.Step();
            Assert.False(own.IsReloading.Value || bot.IsReloading.Value, $"frame {frame}");
        }

        Assert.Equal((12, 12), (own.CurrentAmmo.Value, bot.CurrentAmmo.Value));
        match.Server.Run(() => bot.BotBehaviour.Initialize(0, "villager", BotBehaviourType.Npc));
        match.Server.Run(() => bot.CharacterInventory.OnPickupWeapon(match.Server.Assets.Get<WeaponAbilityScriptableObject>("shotgun_semiauto_normal")));
        match.Run(0.5);
        Assert.Equal((0, true), (bot.CurrentAmmo.Value, bot.IsReloading.Value));
        match.Run(3);
        Assert.Equal((6, false), (bot.CurrentAmmo.Value, bot.IsReloading.Value));
    }
}
