namespace Borvane.Network;

/// <summary>An owner's input of one tick. Two records are equal when their input is, whatever their ticks.</summary>
public interface IInputRecord<T> : IEquatable<T>
{
    /// <summary>The owner's tick in which it was made.</summary>
    uint ReplicateTick { get; set; }

    /// <summary>Whether the same buttons are down as in another record. Then no press or release is lost if this one is dropped.</summary>
    bool HoldsSameAs(in T other);
}

/// <summary>Carries one object's input records to the server, and the server's corrections back.</summary>
public interface IInputPrediction
{
    internal void ReadRecords(ByteReader reader);

    internal void ReadCorrection(ByteReader reader);

    internal void Reset();
}
