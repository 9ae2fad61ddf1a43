using Borvane.Engine;

namespace Borvane.Network;

/// <summary>Decides which clients are accepted. Without one, every client with the same protocol and content is.</summary>
public abstract class Authenticator : Component
{
    /// <summary>Raised with the decision: whether the connection is accepted.</summary>
    public event Action<Connection, bool>? OnAuthenticationResult;

    /// <summary>Called once, when the network manager that uses it is created.</summary>
    public abstract void InitializeOnce(NetworkManager networkManager);

    protected void Decide(Connection connection, bool authenticated) => OnAuthenticationResult?.Invoke(connection, authenticated);
}
