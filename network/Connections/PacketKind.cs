namespace Borvane.Network;

/// <summary>The first byte of every packet.</summary>
internal enum PacketKind : byte
{
    /// <summary>The client's first word: protocol number and content hash.</summary>
    Hello = 1,

    /// <summary>The server's answer to a client that fits.</summary>
    Welcome,

    /// <summary>The server's answer to one that does not: its own numbers.</summary>
    Refused,

    /// <summary>The server knows who it is: the client's id follows.</summary>
    Admitted,

    /// <summary>A typed message outside objects.</summary>
    Message,

    /// <summary>The last reliable word. Whoever reads it closes, so everything before it has arrived.</summary>
    Goodbye,

    /// <summary>All that changed in a tick of the server.</summary>
    Batch,

    /// <summary>Calls of a client's tick.</summary>
    Calls,

    /// <summary>A client has loaded a scene that it was told to.</summary>
    SceneReady,

    /// <summary>Unreliable: asks for the time and, on the way back, answers.</summary>
    Time,

    /// <summary>Unreliable: where moving things are.</summary>
    Poses,

    /// <summary>Unreliable: an owner's input records.</summary>
    Records,

    /// <summary>What the server made of a record.</summary>
    Correction,

    /// <summary>A <see cref="Batch"/> that is packed without regard to those before.</summary>
    FirstBatch,
}
