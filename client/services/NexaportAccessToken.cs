using System.Text.Json.Serialization;

namespace Borvane.Client.Services;

/// <summary>
/// The token that the platform issues after a sign-in on its page. A class, not a record, as each token is a new sign-in, even if
/// its values are the same as before.
/// </summary>
public sealed class NexaportAccessToken
{
    [JsonPropertyName("access_token")]
    public string? AccessToken { get; init; }

    [JsonPropertyName("token_type")]
    public string? TokenType { get; init; }

    /// <summary>Seconds since 1970 at which it expires.</summary>
    [JsonPropertyName("exp")]
    public long Expiry { get; init; }

    [JsonPropertyName("scope")]
    public string? Scope { get; init; }

    [JsonPropertyName("wallet_address")]
    public string? WalletAddress { get; init; }

    [JsonPropertyName("player_id")]
    public string? PlayerId { get; init; }

    [JsonPropertyName("jti")]
    public string? TokenId { get; init; }
}
