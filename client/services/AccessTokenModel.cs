using System.Text.Json;

namespace Borvane.Client.Services;

/// <summary>Stores the platform's access token, so that a returning player need not sign in again.</summary>
public sealed class AccessTokenModel
{
    public const string LoginTokenKey = "login_token";
    public const string AccessTokenKey = "nexaport_access_token_json";

    private readonly StoredSettings settings = World.Current.Settings;
    private readonly StoredSettings secrets = World.Current.Secrets;

    public AccessTokenModel()
    {
        TryGetAccessToken();
        TryGetLoginToken();
    }

    /// <summary>Ties a sign-in in the browser to the link that answers it. Null while no sign-in is pending.</summary>
    public ReactiveProperty<string?> LoginToken { get; } = new();

    public ReactiveProperty<NexaportAccessToken?> AccessToken { get; } = new();

    /// <summary>Publishes the stored token, unless it has expired or can't be read.</summary>
    public void TryGetAccessToken()
    {
        MoveFromSettings();
        if (!secrets.Has(AccessTokenKey))
            return;

        var stored = Read(secrets.Get(AccessTokenKey, ""));
        if (stored is not { WalletAddress.Length: > 0 } || stored.Expiry < new DateTimeOffset(World.Current.Clock.UtcNow).ToUnixTimeSeconds())
            ClearAccessToken();
        else
            SetAccessToken(stored);
    }

    public void TryGetLoginToken()
    {
        if (settings.Has(LoginTokenKey))
            LoginToken.Value = settings.Get(LoginTokenKey, "");
    }

    public void SetAccessToken(NexaportAccessToken token) => AccessToken.Value = token;

    public void SaveAccessToken(NexaportAccessToken token)
    {
        secrets.Set(AccessTokenKey, JsonSerializer.Serialize(token));
        secrets.Save();
    }

    /// <summary>Deletes the stored token. The current session goes on.</summary>
    public void ClearAccessToken()
    {
        secrets.Delete(AccessTokenKey);
        secrets.Save();
    }

    public void GenerateLoginToken()
    {
        var token = $"{Guid.NewGuid()}";
        settings.Set(LoginTokenKey, token);
        LoginToken.Value = token;
    }

    public void ClearLoginToken()
    {
        settings.Delete(LoginTokenKey);
        settings.Save();
        LoginToken.Value = null;
    }

    private static NexaportAccessToken? Read(string text)
    {
        try
        {
            return JsonSerializer.Deserialize<NexaportAccessToken>(text);
        }
        catch (JsonException)
        {
            World.Current.Log.Warning("The stored sign-in can't be read: the player has to sign in again.");
            return null;
        }
    }

    /// <summary>Earlier versions kept the token among the settings.</summary>
    private void MoveFromSettings()
    {
        if (!settings.Has(AccessTokenKey))
            return;

        secrets.Set(AccessTokenKey, settings.Get(AccessTokenKey, ""));
        secrets.Save();
        settings.Delete(AccessTokenKey);
        settings.Save();
    }
}
