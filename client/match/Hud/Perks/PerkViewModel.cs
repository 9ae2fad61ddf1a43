using Borvane.Client.Match.Texts;
using Borvane.Client.Ui.Look;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>How a perk looks, and whether it does something at the moment. It serves one perk after the other.</summary>
public sealed class PerkViewModel
{
    private readonly IAbilityUiRepository abilityUiRepository = World.Current.Assets.Get<AbilityUiRepository>("ability_texts");
    private readonly ReactiveProperty<string> perkIcon = new("");
    private readonly ReactiveProperty<bool> hasEffectActiveCondition = new();
    private readonly ReactiveProperty<bool> isPerkEffectActive = new();

    public IReadOnlyReactiveProperty<string> PerkIcon => perkIcon;

    /// <summary>Perks that always work aren't shown: there is nothing to tell of them.</summary>
    public IReadOnlyReactiveProperty<bool> HasEffectActiveCondition => hasEffectActiveCondition;

    public IReadOnlyReactiveProperty<bool> IsPerkEffectActive => isPerkEffectActive;

    public void SetPerkAbilitySpec(CompositeDisposable disposables, PerkAbilitySpec? spec)
    {
        var data = spec is null ? null : abilityUiRepository.GetValueOrDefault(spec.Ability.Id.Id) as PerkUiData;
        perkIcon.Value = Icons.Named(data?.Icon);
        var condition = data?.PerkEffectActiveCondition;
        hasEffectActiveCondition.Value = condition is not null;
        isPerkEffectActive.Value = true;
        if (condition is null)
            return;

        condition.Initialize(disposables, spec!);
        condition.IsPerkEffectActive.Listen(this, disposables, isActive => isPerkEffectActive.Value = isActive);
    }
}
