using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Av;

/// <summary>Plays the sounds of a character: steps, entering a bush, switching weapons, hits and death.</summary>
public sealed class CharacterAudio : Component
{
    private readonly CompositeDisposable disposables = [];
    private readonly ReactiveProperty<bool> isEnterBush = new();
    private PlayerEntity playerEntity = null!;
    private Footsteps footsteps = null!;
    private bool isOwner;

    public required CharacterSounds Sounds { get; init; }

    public required DamageEvent DamageEvent { get; init; }

    protected override void Created()
    {
        playerEntity = Get<PlayerEntity>()!;
        footsteps = new(playerEntity);
    }

    protected override void Enabled()
    {
        var isPlayerOwner = ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Select(player => player == playerEntity && player.IsOwner);
        isPlayerOwner.Listen(this, disposables, isOwn => isOwner = isOwn);
        isPlayerOwner.Select(isOwn => isOwn ? playerEntity.IsSwitchingWeapon : Observable.Never<bool>()).Switch()
            .Where(switches => switches)
            .Listen(this, disposables, _ => Sounds.OnSwapWeapons.Play());
        playerEntity.CharacterAnimator.IsPlayingMovingAnimation.Where(moves => !moves).Listen(this, disposables, _ => footsteps.Rest());
        isEnterBush.Where(isHidden => isHidden).Listen(this, disposables, _ => (isOwner ? Sounds.OnBushEnter : Sounds.OnEnemyBushEnter).Play(Position));

        // A character starts as not alive, so only a change from alive counts.
        playerEntity.IsAlive.Zip(playerEntity.IsAlive.Skip(1), (was, now) => was && !now)
            .Where(dies => dies)
            .Listen(this, disposables, _ => (isOwner ? Sounds.OnPlayerDie : Sounds.OnEnemyDie).Play(Position));
        DamageEvent.OnClientTrigger += OnDamageEvent;
    }

    protected override void Update() =>
        footsteps.Follow(isOwner ? Sounds.OnMoveSfxTable : Sounds.OnEnemyMoveSfxTable, ServiceLocator.Resolve<IGameplayTimeService>().DeltaTime);

    protected override void LateUpdate() =>
        isEnterBush.Value = playerEntity.CharacterVisibility.CharacterVisibilityState == CharacterVisibilityState.HiddenInCover;

    protected override void Disabled()
    {
        DamageEvent.OnClientTrigger -= OnDamageEvent;
        disposables.Clear();
        footsteps.Rest();
        isEnterBush.Value = false;
    }

    private void OnDamageEvent(DamageEventContext damage)
    {
        if (damage.Target?.Object != Object)
            return;

        if (damage.CriticalMultiplier > 1)
        {
            Play(isOwner ? DamageAudioType.CriticalSelf : DamageAudioType.CriticalTarget);
            return;
        }

        if (damage.ArmourDamage > 0)
            Play(isOwner ? DamageAudioType.ArmourSelf : DamageAudioType.ArmourTarget);

        if (damage.HealthDamage > 0)
            Play(isOwner ? DamageAudioType.NormalSelf : DamageAudioType.NormalTarget);
    }

    private void Play(DamageAudioType hit)
    {
        if (Sounds.OnDamageSfxTable.TryGetValue(hit, out var sound))
            sound.Play(Position);
    }
}
