namespace Borvane.Game.Core;

/// <summary>Sent by a host's own client to prove that it runs in the host's process.</summary>
public readonly record struct HostPasswordBroadcast(string? Password);

/// <summary>Sent by a client to authenticate. The password is the session id, which nobody else knows.</summary>
public readonly record struct PasswordBroadcast(string? Password);

/// <summary>The server's answer: whether the client is accepted.</summary>
public readonly record struct ResponseBroadcast(bool Passed);
