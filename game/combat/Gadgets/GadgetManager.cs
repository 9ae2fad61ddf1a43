using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>
/// The gadget that a character carries. The server holds it; the owner runs a predicted copy. The owner and the server each call
/// the methods below for the same input.
/// </summary>
public sealed class GadgetManager : NetworkComponent
{
    private const float SlowInterval = 0.1f;

    private readonly ReactivePropertySync<string?> gadgetAssetId = new("", SlowInterval);
    private readonly ReactivePropertySync<string?> gadgetItemId = new("", SlowInterval);
    private readonly ReactivePropertySync<GadgetAbilityScriptableObject?> gadgetAbility = new();
    private readonly ReactivePropertySync<AbilitySpec?> gadgetAbilitySpec = new();
    private readonly ReactivePropertySync<AbilitySpec?> reloadAbilitySpec = new();
    private readonly ReactiveProperty<AbilitySpec?> predictedReloadAbilitySpec = new();
    private readonly CompositeDisposable clientDisposables = [];
    private readonly CompositeDisposable serverDisposables = [];
    private GadgetAbilitySpec? predictedGadgetAbilitySpec;
    private PlayerEntity playerEntity = null!;

    public required ReloadingAbilityScriptableObject ReloadAbility { get; init; }

    public IReadOnlyReactiveProperty<string?> GadgetAssetId => gadgetAssetId;

    public IReadOnlyReactiveProperty<string?> GadgetItemId => gadgetItemId;

    public IReadOnlyReactiveProperty<GadgetAbilityScriptableObject?> GadgetAbility => gadgetAbility;

    /// <summary>The server's gadget ability, as synced to this peer.</summary>
    public IReadOnlyReactiveProperty<AbilitySpec?> GadgetAbilitySpec => gadgetAbilitySpec;

    public IReadOnlyReactiveProperty<AbilitySpec?> PredictedReloadAbilitySpec => predictedReloadAbilitySpec;

    /// <summary>The owner's tick in which it last used the gadget.</summary>
    public uint LastPredictedFiringTick { get; private set; }

    public bool IsGadgetAbilityWindingUp => GetGadgetAbilitySpec() is { IsWindingUp.Value: true };

    public bool IsGadgetAbilityActive => GetGadgetAbilitySpec() is { IsActive.Value: true };

    public bool IsReloadAbilityActive => (predictedReloadAbilitySpec.Value ?? reloadAbilitySpec.Value) is { IsActive.Value: true };

    private bool IsHostOwner => IsOwner && IsServer;

    /// <summary>
    /// Returns the ability that applies on this peer: the predicted copy on the owner, even if it is the host, else the server's.
    /// </summary>
    public AbilitySpec? GetGadgetAbilitySpec() => predictedGadgetAbilitySpec ?? gadgetAbilitySpec.Value;

    /// <summary>On the server: sets the gadget of a load-out, or none if the load-out names none.</summary>
    public void InitializeLoadOut(string assetId, string itemId, IItemRepository itemRepository, IAbilityRepository abilityRepository)
    {
        if (!IsServer)
            return;

        gadgetAssetId.Value = assetId;
        gadgetItemId.Value = itemId;
        gadgetAbility.Value = itemRepository.TryGetValue(itemId, out var item) && item is AbilityItemData { AbilityId.Id: var id }
            ? abilityRepository.GetValueOrDefault(id) as GadgetAbilityScriptableObject
            : null;
        gadgetAbilitySpec.Value = gadgetAbility.Value?.CreateSpec(playerEntity.AbilitySystemCharacter);
        gadgetAbilitySpec.Value?.InitializeAbility();
    }

    /// <summary>The gadget's key was pressed.</summary>
    public void Fire(bool asServer)
    {
        if (Predicted(asServer) is { } predicted && predicted.CanActivateAbility())
        {
            if (predicted.ShouldWindUp)
                predicted.RunWindUp(clientDisposables);
            else
                Predict(predicted);
        }

        if (Authoritative(asServer) is not { } spec)
            return;

        if (spec.ShouldWindUp)
            spec.RunWindUp(serverDisposables);
        else
            spec.Run(serverDisposables, TellFailure);
    }

    /// <summary>The gadget's key is held.</summary>
    public void WindUp(bool asServer)
    {
        if (Predicted(asServer) is { ShouldWindUp: true, IsWindingUp.Value: false } predicted && predicted.CanActivateAbility())
            predicted.RunWindUp(clientDisposables);

        if (Authoritative(asServer) is { ShouldWindUp: true, IsWindingUp.Value: false } spec)
            spec.RunWindUp(serverDisposables);
    }

    /// <summary>The gadget's key was released: uses the gadget if it was aimed.</summary>
    public void StopFire(bool asServer)
    {
        switch (Predicted(asServer))
        {
            case { ShouldWindUp: true } predicted when predicted.IsWindingUp.Value || playerEntity.IsWindingUpGadget.Value:
                predicted.EndWindUp();
                Predict(predicted);
                break;
            case { ShouldWindUp: true }:
                TellFailure(hasRun: false);
                break;
            case { } predicted:
                predicted.CancelAbility();
                break;
        }

        switch (Authoritative(asServer))
        {
            case { ShouldWindUp: true, IsWindingUp.Value: true } spec:
                spec.EndWindUp();
                spec.Run(serverDisposables, TellFailure);
                break;
            case { } spec:
                spec.CancelAbility();
                break;
        }
    }

    public void CancelFire(bool asServer)
    {
        if (!asServer || IsHostOwner)
            predictedGadgetAbilitySpec?.CancelAbility();

        Authoritative(asServer)?.CancelAbility();
    }

    /// <summary>Called in every tick in which no charge is left.</summary>
    public void Reload(bool asServer)
    {
        if ((!asServer || IsHostOwner) && predictedReloadAbilitySpec.Value is { } predicted && predicted.CanActivateAbility())
            predicted.Run(clientDisposables);

        if ((asServer || IsHostOwner) && reloadAbilitySpec.Value is { } spec && spec.CanActivateAbility())
            spec.Run(serverDisposables);
    }

    protected override void Register(NetworkMembers members) =>
        members.Add(gadgetAssetId, gadgetItemId, gadgetAbility, gadgetAbilitySpec, reloadAbilitySpec);

    protected override void Created() => playerEntity = Get<PlayerEntity>()!;

    protected override void ServerStarted() => reloadAbilitySpec.Value = ReloadAbility.CreateSpec(playerEntity.ServerAbilitySystemCharacter);

    protected override void ClientOwnershipChanged()
    {
        clientDisposables.Clear();
        if (!IsOwner)
            return;

        predictedReloadAbilitySpec.Value = ReloadAbility.CreateSpec(playerEntity.AbilitySystemCharacter);
        gadgetAbility.Listen(this, clientDisposables, gadget =>
        {
            predictedGadgetAbilitySpec = gadget?.CreateSpec(playerEntity.AbilitySystemCharacter) as GadgetAbilitySpec;
            predictedGadgetAbilitySpec?.InitializeAbility();
        });
    }

    protected override void ServerStopped() => serverDisposables.Clear();

    protected override void ClientStopped() => clientDisposables.Clear();

    protected override void NetworkStopped()
    {
        predictedGadgetAbilitySpec = null;
        LastPredictedFiringTick = 0;
        predictedReloadAbilitySpec.Value = null;
    }

    private AbilitySpec? Predicted(bool asServer) => (!asServer || IsHostOwner) && HasOwner ? predictedGadgetAbilitySpec : null;

    private AbilitySpec? Authoritative(bool asServer) => asServer || IsHostOwner ? gadgetAbilitySpec.Value : null;

    private void Predict(AbilitySpec predicted)
    {
        LastPredictedFiringTick = playerEntity.AbilitySystemCharacter.LastReplicateTick;
        predicted.Run(clientDisposables, TellFailure);
    }

    private void TellFailure(bool hasRun)
    {
        if (!hasRun)
            playerEntity.AbilityManager.OnTryActivateAbilityFail.Execute(AbilityType.GadgetAbility);
    }
}
