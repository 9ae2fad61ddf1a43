namespace Borvane.Network;

/// <summary>One tick of an owner's input. Two are equal when they ask for the same, whatever their ticks.</summary>
public interface IInputRecord<T> : IEquatable<T>
{
    /// <summary>The owner's tick in which it was made.</summary>
    uint ReplicateTick { get; set; }
}

/// <summary>The road of one object's input records to the server, and of the server's corrections back.</summary>
public interface IRecordRoad
{
    internal void ReadRecords(ByteReader reader);

    internal void ReadCorrection(ByteReader reader);

    internal void Reset();
}
