namespace Borvane.Game.Core;

/// <summary>The live instances of one kind, in the order in which they came.</summary>
public sealed class InstancesManager<T>
{
    private readonly ReactiveCollection<T> instances = new();

    public ReactiveCollection<T> Instances => instances;

    public void Register(T instance) => instances.Add(instance);

    public void Unregister(T instance) => instances.Remove(instance);
}
