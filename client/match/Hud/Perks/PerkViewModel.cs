using Borvane.Client.Match.Texts;
using Borvane.Client.Ui.Look;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>The icon of a perk, and whether the perk has an effect now. It is reused for one perk after the other.</summary>
public sealed class PerkViewModel
{
    private readonly IAbilityUiRepository abilityUiRepository = World.Current.Assets.Get<AbilityUiRepository>("ability_texts");
    private readonly ReactiveProperty<string> perkIcon = new("");
    private readonly ReactiveProperty<bool> hasEffectActiveCondition = new();
    private readonly ReactiveProperty<bool> isPerkEffectActive = new();

    public IReadOnlyReactiveProperty<string> PerkIcon => perkIcon;

    /// <summary>Whether the perk only works at times. Those that always work are not shown.</summary>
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
