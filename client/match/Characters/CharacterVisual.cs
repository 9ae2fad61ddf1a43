using Borvane.Animation;
using Borvane.Game.Character;
using Borvane.Game.Combat;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Characters;

/// <summary>Gives a character the pooled figure of its hero. A character without a known hero gets that of another.</summary>
public sealed class CharacterVisual : Component
{
    private static readonly Color HitFlash = Color.White.WithOpacity(0.55f);

    /// <summary>The opacity of a friendly character in cover.</summary>
    private const float InCover = 0.6f;

    private readonly CompositeDisposable disposables = [];
    private readonly Strides strides = new();
    private readonly Flinch flinch = new();
    private readonly Footwork footwork = new();
    private PlayerEntity playerEntity = null!;
    private Animator dummyAnimator = null!;
    private PooledSceneObject? pooledVisual;
    private ModelView? view;

    /// <summary>The figure that is shown; null until there is one.</summary>
    public SceneObject? Visual => pooledVisual?.Object;

    protected override void Created()
    {
        playerEntity = Get<PlayerEntity>()!;
        dummyAnimator = playerEntity.CharacterAnimator.NetworkAnimator.Animator;
    }

    protected override void Enabled()
    {
        playerEntity.Settings.DamageEvent.OnClientTrigger += Feel;
        if (!PoolManager.HasInstance)
            return;

        PoolManager.Instance.IsReady.FirstTrue()
            .SelectMany(_ => playerEntity.PlayerLoadOutData)
            .Listen(this, disposables, loadOut => Show(FindHero(loadOut?.CharacterItemId)));
    }

    protected override void LateUpdate()
    {
        strides.Follow(playerEntity.CharacterAnimator.VisualRoot, playerEntity.CharacterAnimator.NetworkAnimator.Animator, World.Clock.Delta);
        flinch.Advance(World.Clock.Delta);
        if (view is null)
            return;

        view.Overlay = view.Object.Layer == Layer.CharacterHit ? HitFlash : Color.Clear;
        view.Opacity = view.Object.Layer == Layer.FriendlyInCover ? InCover : 1;
    }

    protected override void Disabled()
    {
        playerEntity.Settings.DamageEvent.OnClientTrigger -= Feel;
        disposables.Clear();
        dummyAnimator.IsEnabled = true;
        playerEntity.CharacterAnimator.SetVisualAssetReferences(dummyAnimator, null, null);
        Release();
    }

    private string FindHero(string? characterItemId)
    {
        if (characterItemId is not null
            && ServiceLocator.Resolve<IItemRepository>().TryGetValue(characterItemId, out var item)
            && item is CharacterItemData hero
            && HeroModels.Find(hero.CharacterId.Id) is not null)
            return hero.CharacterId.Id;

        return HeroModels.Names.ElementAt(Math.Abs(playerEntity.ObjectId) % HeroModels.Names.Count());
    }

    private void Show(string hero)
    {
        if (pooledVisual?.Id == FigureTemplates.NameOf(hero)
            || PoolManager.Instance.Spawn(FigureTemplates.NameOf(hero), playerEntity.CharacterAnimator.VisualRoot) is not { } figure)
            return;

        var animator = figure.Get<Animator>()!;
        playerEntity.CharacterAnimator.SetVisualAssetReferences(animator, figure.Object.Find(Body.RightWeaponPivot), figure.Object.Find(Body.LeftWeaponPivot));
        playerEntity.CharacterVisibility.UpdateCharacterVisualTargetLayer(figure.Object);
        dummyAnimator.IsEnabled = false;
        Release();
        pooledVisual = figure;
        view = figure.Get<ModelView>();
        animator.Posing = Touch;
    }

    /// <summary>Adds to the pose what the clips don't have: the way the body moves, hits, and feet that stay in place.</summary>
    private void Touch(Span<BonePose> pose)
    {
        strides.Turn(pose);
        flinch.Bend(pose);
        footwork.Place(pose, playerEntity.CharacterAnimator.VisualRoot, view!.Model.Skeleton!.Size, World.Clock.Delta);
    }

    private void Feel(DamageEventContext hit)
    {
        if (hit.Target?.Object == Object && hit.Source is { } source)
            flinch.Hit(Vector3.Transform(source.Position - Position, Quaternion.Conjugate(playerEntity.CharacterAnimator.VisualRoot.Rotation)));
    }

    private void Release()
    {
        if (pooledVisual is null)
            return;

        pooledVisual.Get<Animator>()!.Posing = null;
        view!.Overlay = Color.Clear;
        pooledVisual.OnRelease();
        pooledVisual = null;
        view = null;
    }
}
