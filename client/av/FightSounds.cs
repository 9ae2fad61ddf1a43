using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Match;
using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>
/// Plays sounds for what the player should notice without looking: a kill, broken armour, an empty or reloaded weapon, standing
/// in the storm.
/// </summary>
public sealed class FightSounds : Component
{
    private PlayerManager players = null!;

    /// <summary>The weapon that is being reloaded. It is kept until the clip is full, a little after the reload.</summary>
    private string? reloaded;

    public required KillEvent KillEvent { get; init; }

    public required ArmourBreakEvent ArmourBreakEvent { get; init; }

    public required AudioPlayerScriptableObject ArmourBreak { get; init; }

    /// <summary>Plays for as long as the player is outside the Ring.</summary>
    public required AudioPlayerScriptableObject Storm { get; init; }

    protected override void Created()
    {
        KillEvent.OnClientTrigger += OnKill;
        ArmourBreakEvent.OnClientTrigger += OnArmourBreak;
    }

    protected override void Started() => players = ServiceLocator.Resolve<PlayerManager>();

    protected override void Update()
    {
        FollowStorm();
        if (players.PlayerEntity.Value is { } player)
            FollowWeapon(player);
    }

    protected override void Destroyed()
    {
        KillEvent.OnClientTrigger -= OnKill;
        ArmourBreakEvent.OnClientTrigger -= OnArmourBreak;
        Storm.Stop();
    }

    private void OnKill(KillEventContext kill)
    {
        if (PlayerEntity.AuthorOf(kill.Caster) is { } killer && killer == players.PlayerEntity.Value && killer.Object != kill.Target?.Object)
            Cue.Kill.Play();
    }

    private void OnArmourBreak(ArmourBreakEventContext armour)
    {
        if (armour is { IsBreak: true, Target: { } target })
            ArmourBreak.Play(target.Position);
    }

    private void FollowStorm()
    {
        var isInside = players.PlayedOrWatched is { IsAlive.Value: true } player
            && ServiceLocator.TryResolve<IShrinkingRing>(out var ring)
            && ring.Round.Value > 0
            && !ring.IsPositionInSafeZone(player.Position);
        if (isInside == Storm.IsPlaying)
            return;

        if (isInside)
            Storm.Play();
        else
            Storm.Stop();
    }

    private void FollowWeapon(PlayerEntity player)
    {
        if (player.IsReloading.Value)
        {
            reloaded ??= player.CurrentWeaponId;
        }
        else if (reloaded != player.CurrentWeaponId)
        {
            reloaded = null;
        }
        else if (player.CurrentAmmo.Value >= player.MaxAmmo.Value)
        {
            reloaded = null;
            Cue.Ready.Play();
        }

        var controls = ServiceLocator.Resolve<ActionMap<InputAction>>();
        if (player.CurrentAmmo.Value < 1 && player.IsAlive.Value && controls.Buttons.IsPressed(InputAction.Shoot))
            player.WeaponManager.WeaponAbility.Value?.OnOutOfAmmoSfx?.Play(player.Position);
    }
}
