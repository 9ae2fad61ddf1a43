namespace Borvane.Game.Core;

/// <summary>The live instances of one kind, in the order in which they came.</summary>
public sealed class InstancesManager<T>
{
    public ReactiveCollection<T> Instances { get; } = [];

    public void Register(T instance) => Instances.Add(instance);

    public void Unregister(T instance) => Instances.Remove(instance);
}
