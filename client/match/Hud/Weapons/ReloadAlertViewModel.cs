using Borvane.Client.Ui;
using Borvane.Game.Character;

namespace Borvane.Client.Match.Hud;

/// <summary>Whether the player's weapon is being reloaded, how far that is, and whether little ammunition is left.</summary>
public sealed class ReloadAlertViewModel : IActivatableViewModel
{
    private readonly UIAssetFinder assetFinder;
    private readonly ReactiveProperty<float> reloadDurationPercentage = new();
    private readonly ReactiveProperty<bool> isReloading = new();
    private readonly ReactiveProperty<bool> isShowingReloadAlert = new();
    private int currentReloadAlertLimit;

    public ReloadAlertViewModel(UIAssetFinder assetFinder)
    {
        this.assetFinder = assetFinder;
        this.WhenActivated((CompositeDisposable group) => Bind(group));
    }

    public ViewModelActivator Activator { get; } = new();

    /// <summary>The share of the reload that is left; 0 while there is none.</summary>
    public IReadOnlyReactiveProperty<float> ReloadDurationPercentage => reloadDurationPercentage;

    public IReadOnlyReactiveProperty<bool> IsReloading => isReloading;

    /// <summary>Whether little ammunition is left and the player isn't reloading.</summary>
    public IReadOnlyReactiveProperty<bool> IsShowingReloadAlert => isShowingReloadAlert;

    /// <summary>The number of shots at which the alert starts.</summary>
    public int CalculateAlertLimit(float maxAmmo) => (int)MathF.Ceiling(assetFinder.AmmoReloadAlertPercentage * maxAmmo / 100);

    public bool IsAmmoAlertValid(float currentAmmo, float maxAmmo) => currentAmmo <= CalculateAlertLimit(maxAmmo);

    public void UpdateIsShowingAlert(float currentAmmo, bool isReloading) =>
        isShowingReloadAlert.Value = currentAmmo <= currentReloadAlertLimit && !isReloading;

    private void Bind(CompositeDisposable group)
    {
        isShowingReloadAlert.Value = false;
        var ofCharacter = new SerialDisposable();
        ServiceLocator.Resolve<PlayerManager>().PlayerEntity.Listen(this, group, player =>
        {
            var following = new CompositeDisposable();
            ofCharacter.Disposable = following;
            if (player is not null)
                Follow(player, following);
            else
                Forget();
        });
        group.Add(ofCharacter);
        group.Add(Disposable.Create(Forget));
    }

    private void Forget() => isReloading.Value = isShowingReloadAlert.Value = false;

    private void Follow(PlayerEntity player, CompositeDisposable group)
    {
        player.WeaponManager.ReloadDurationPercentage.Listen(this, group, part => reloadDurationPercentage.Value = part);
        player.MaxAmmo.Listen(this, group, most => currentReloadAlertLimit = CalculateAlertLimit(most));
        player.CurrentAmmo
            .CombineLatest(player.MaxAmmo, player.IsReloading, player.IsAlive, static (ammo, most, reloads, lives) =>
                (ammo, reloads, isArmed: lives && most > 0))
            .Listen(this, group, present =>
            {
                isReloading.Value = present.isArmed && present.reloads;

                // A character that is dead or has no weapon yet gets no alert.
                if (present.isArmed)
                    UpdateIsShowingAlert(present.ammo, present.reloads);
                else
                    isShowingReloadAlert.Value = false;
            });
    }
}

/// <summary>Makes the view model that all parts of the HUD share.</summary>
public sealed class ReloadAlertViewModelProvider : ReactiveViewModelProvider<ReloadAlertViewModel>
{
    private ReloadAlertViewModel viewModel = null!;

    public required UIAssetFinder AssetFinder { get; init; }

    public override ReloadAlertViewModel ViewModel => viewModel;

    protected override void Created()
    {
        viewModel = new(AssetFinder);
        ServiceLocator.Register(viewModel);
    }

    protected override void Started() => viewModel.Activator.Activate().AddTo(this);

    protected override void Destroyed() => ServiceLocator.Unregister(viewModel);
}
