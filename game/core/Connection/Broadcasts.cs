namespace Borvane.Game.Core;

/// <summary>A host's own client shows that it belongs to this process.</summary>
public readonly record struct HostPasswordBroadcast(string? Password);

/// <summary>A client says who it is: the password is the session id, which nobody else knows.</summary>
public readonly record struct PasswordBroadcast(string? Password);

/// <summary>The server lets a client in, or not.</summary>
public readonly record struct ResponseBroadcast(bool Passed);
