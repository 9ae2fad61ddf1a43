using Borvane.Game.Core;

namespace Borvane.Game.Abilities;

/// <summary>A character's attribute values on the server, synced to every client value by value.</summary>
public sealed class AttributeComponent : BaseAttributeComponent
{
    private readonly AttributeTable table = new();
    private readonly AttributeMap prevAttributeValues = new();
    private readonly SyncDictionary<int, AttributeValue> syncedAttributeValues = new();
    private readonly CompositeDisposable serverDisposables = [];
    private bool isSettled;

    /// <summary>Whether the values have to be recomputed.</summary>
    private bool isDirty;
    private bool hasModifiers;

    /// <summary>
    /// Called in this order after every recomputation that changed a value, and after the next one. They may correct the values.
    /// </summary>
    public AbstractAttributeEventHandler[] AttributeSystemEvents { get; init; } = [];

    public SyncDictionary<int, AttributeValue> SyncedAttributeValues => syncedAttributeValues;

    public override bool GetAttributeValue(AttributeScriptableObject attribute, out AttributeValue value) =>
        IsServer
            ? table.Values.TryGetValue(attribute, out value)
            : syncedAttributeValues.TryGetValue(NetworkedScriptableObjects.Instance!.FindAttributeId(attribute), out value);

    public override bool IsAtMaxValue(AttributeScriptableObject attribute) => IsAtMaxValue(attribute, table.Values);

    public override void InitialiseAttributeValues(AttributeValue[] attributes)
    {
        if (!IsServer)
            return;

        foreach (var value in attributes)
            table.Values.Add(value.Attribute!, value with { CurrentValue = value.BaseValue });

        prevAttributeValues.CopyFrom(table.Values);
        isDirty = true;
        SyncAttributes();
    }

    public override void AddAttributes(AttributeScriptableObject[] newAttributes)
    {
        if (!IsServer)
            return;

        foreach (var attribute in newAttributes)
            table.Add(attribute);

        isDirty = true;
    }

    public override void RemoveAttributes(AttributeScriptableObject[] removeAttributes)
    {
        if (!IsServer)
            return;

        foreach (var attribute in removeAttributes)
            table.Values.Remove(attribute);

        isDirty = true;
    }

    public override void SetAttributeBaseValue(AttributeScriptableObject attribute, float value)
    {
        if (!IsServer)
            return;

        table.SetBaseValue(attribute, value);
        isDirty = true;
        Version++;
    }

    public override void UpdateAttributeModifiers(AttributeScriptableObject attribute, AttributeModifier modifier, out AttributeValue value)
    {
        value = IsServer ? table.AddModifier(attribute, modifier, Object.Name) : default;
        isDirty = hasModifiers = true;
    }

    public override void ResetAttributeModifiers()
    {
        if (!IsServer || !hasModifiers)
            return;

        table.ResetModifiers();
        isDirty = true;
        hasModifiers = false;
    }

    public override void UpdateAttributeCurrentValues()
    {
        if (!IsServer || !isDirty)
            return;

        table.UpdateCurrentValues();

        // A listener may change a value that another handler has already checked, so all of them are called once more.
        var wasSettled = isSettled;
        isSettled = table.Values.HasValuesOf(prevAttributeValues);
        isDirty = !isSettled || !wasSettled;
        if (!isDirty)
            return;

        foreach (var handler in AttributeSystemEvents)
            handler.PreAttributeChange(this, prevAttributeValues, table.Values);

        prevAttributeValues.CopyFrom(table.Values);
        SyncAttributes();
    }

    internal bool IsAtMaxValue(AttributeScriptableObject attribute, AttributeMap values)
    {
        foreach (var handler in AttributeSystemEvents)
        {
            if (handler.IsAtMaxValue(attribute, values))
                return true;
        }

        return false;
    }

    protected override void Register(NetworkMembers members) => members.Add(syncedAttributeValues);

    protected override void ServerStarted()
    {
        foreach (var handler in AttributeSystemEvents)
            handler.InitializeEvents();

        ServiceLocator.Resolve<IGameplayTimeService>().OnPostTick.Listen(this, serverDisposables, _ => UpdateAttributeCurrentValues());
    }

    protected override void ClientOwnershipChanged()
    {
        if (IsOwner)
            ServiceLocator.Register(this);
    }

    protected override void NetworkStopped()
    {
        table.Values.Clear();
        prevAttributeValues.Clear();
        isSettled = false;
        hasModifiers = false;
        serverDisposables.Clear();
    }

    private void SyncAttributes()
    {
        Version++;
        var registry = NetworkedScriptableObjects.Instance!;
        for (var i = 0; i < table.Values.Count; i++)
        {
            var id = registry.FindAttributeId(table.Values.KeyAt(i));
            if (!syncedAttributeValues.TryGetValue(id, out var known) || known != table.Values.At(i))
                syncedAttributeValues[id] = table.Values.At(i);
        }

        for (var i = syncedAttributeValues.Count - 1; i >= 0 && syncedAttributeValues.Count > table.Values.Count; i--)
        {
            var id = syncedAttributeValues.At(i).Key;
            if (!table.Values.ContainsKey(registry.Attributes[id]))
                syncedAttributeValues.Remove(id);
        }
    }
}
