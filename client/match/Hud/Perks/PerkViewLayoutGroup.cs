using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Hud;

/// <summary>Shows those perks of the followed character that only work at times, each lit while it does.</summary>
public sealed class PerkViewLayoutGroup : Component
{
    private readonly CompositeDisposable perkInstancesDisposables = [];
    private readonly List<PerkView> perkViewInstances = [];
    private readonly Stack<(PerkView View, PerkViewModel Model)> idle = new();

    public required Row Container { get; init; }

    public IReadOnlyList<PerkView> PerkViewInstances => perkViewInstances;

    public void ReleasePooledInstances()
    {
        perkInstancesDisposables.Clear();
        perkViewInstances.Clear();
    }

    protected override void Started() => ServiceLocator.Resolve<PlayerManager>().TrackedEntity
        .Do(_ => ReleasePooledInstances())
        .Select(player => player?.AbilityManager.PerksAbilitySpecsRx ?? Observable.Never<IReadOnlyList<AbilitySpec?>>())
        .Switch()
        .Listen(this, Show);

    protected override void Destroyed() => ReleasePooledInstances();

    private void Show(IReadOnlyList<AbilitySpec?> perks)
    {
        ReleasePooledInstances();
        for (var i = 0; i < perks.Count; i++)
        {
            if (!idle.TryPop(out var free))
                free = (Container.Add(new PerkView()), new PerkViewModel());

            free.Model.SetPerkAbilitySpec(perkInstancesDisposables, perks[i] as PerkAbilitySpec);
            free.View.UpdateView(perkInstancesDisposables, free.Model);
            free.View.Object.MoveAmongSiblings(i);
            perkViewInstances.Add(free.View);
            perkInstancesDisposables.Add(Disposable.Create(() =>
            {
                if (!free.View.IsDestroyed)
                    free.View.Object.IsActive = false;

                idle.Push(free);
            }));
        }
    }
}
