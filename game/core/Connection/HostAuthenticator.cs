using System.Security.Cryptography;

namespace Borvane.Game.Core;

/// <summary>Authenticates the client side of a host by a password that only its own process knows.</summary>
public abstract class HostAuthenticator(bool allowHostAuthentication) : Authenticator
{
    private const int HashLength = 25;
    private const string Characters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789!@#$%^&*()";
    private static readonly WorldLocal<string> _hostHash = new(() => "");
    private bool _allowHostAuthentication = allowHostAuthentication;

    protected NetworkManager Network { get; private set; } = null!;

    public void SetAllowHostAuthentication(bool value) => _allowHostAuthentication = value;

    public bool GetAllowHostAuthentication() => _allowHostAuthentication;

    public override void InitializeOnce(NetworkManager networkManager)
    {
        Network = networkManager;
        networkManager.Server.ConnectionStateChanged += (state, _) =>
            _hostHash.Value = state == LocalConnectionState.Started ? RandomNumberGenerator.GetString(Characters, HashLength) : "";
        networkManager.Server.Register<HostPasswordBroadcast>(OnHostPasswordBroadcast, fromStrangers: true);
    }

    /// <summary>
    /// Sends the host's password. Returns false if this process runs no server or doesn't allow host authentication.
    /// </summary>
    public bool AuthenticateAsHost()
    {
        if (!_allowHostAuthentication || _hostHash.Value.Length == 0)
            return false;

        Network.Client.Send(new HostPasswordBroadcast(_hostHash.Value));
        return true;
    }

    protected abstract void OnHostAuthenticationResult(Connection conn, bool authenticated);

    private void OnHostPasswordBroadcast(Connection conn, HostPasswordBroadcast message)
    {
        if (!_allowHostAuthentication || conn.IsAuthenticated)
        {
            Network.Server.Disconnect(conn, atOnce: true);
            return;
        }

        // While there is no password, an empty one must not match.
        var hash = _hostHash.Value;
        OnHostAuthenticationResult(conn, hash.Length > 0 && message.Password == hash);
    }
}
