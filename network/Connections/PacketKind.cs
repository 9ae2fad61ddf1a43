namespace Borvane.Network;

/// <summary>The first byte of every packet.</summary>
internal enum PacketKind : byte
{
    /// <summary>The client's first packet: its protocol number and content hash.</summary>
    Hello = 1,

    /// <summary>The server's answer when both are the same as its own.</summary>
    Welcome,

    /// <summary>The server's answer when they differ, with its own protocol number and content hash.</summary>
    Refused,

    /// <summary>The server has accepted the client. The client's id and the server's tick follow.</summary>
    Admitted,

    /// <summary>A typed message that belongs to no object.</summary>
    Message,

    /// <summary>The last reliable packet. Its receiver closes the connection, so everything before it has arrived.</summary>
    Goodbye,

    /// <summary>Everything that changed in one tick of the server.</summary>
    Batch,

    /// <summary>The calls that a client made in one tick.</summary>
    Calls,

    /// <summary>A client has loaded a scene that the server told it to load.</summary>
    SceneReady,

    /// <summary>Unreliable: the client's time, which the server sends back, to measure the round trip.</summary>
    Time,

    /// <summary>Unreliable: the poses of moving objects.</summary>
    Poses,

    /// <summary>Unreliable: an owner's input records.</summary>
    Records,

    /// <summary>The server's state after running an input record.</summary>
    Correction,

    /// <summary>A <see cref="Batch"/> that begins a new compressed stream.</summary>
    FirstBatch,
}
