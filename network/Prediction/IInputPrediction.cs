namespace Borvane.Network;

/// <summary>One tick of an owner's input. Two are equal when they ask for the same, whatever their ticks.</summary>
public interface IInputRecord<T> : IEquatable<T>
{
    /// <summary>The owner's tick in which it was made.</summary>
    uint ReplicateTick { get; set; }

    /// <summary>Whether the same buttons are down as in another: then it begins and ends nothing, and may be lost.</summary>
    bool HoldsSameAs(in T other);
}

/// <summary>Carries one object's input records to the server, and the server's corrections back.</summary>
public interface IInputPrediction
{
    internal void ReadRecords(ByteReader reader);

    internal void ReadCorrection(ByteReader reader);

    internal void Reset();
}
