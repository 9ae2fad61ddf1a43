using Borvane.Client.Ui;
using Borvane.Protocol.Matchmaking;

namespace Borvane.Client.Lobby;

/// <summary>Gives the terms of errors when private matches are created or joined; empty for a success.</summary>
public static class PrivateMatchTerms
{
    public static string GetErrorStatusTerm(JoinPrivateMatchResponse.Types.Status status) => status switch
    {
        JoinPrivateMatchResponse.Types.Status.Success => "",
        JoinPrivateMatchResponse.Types.Status.ErrorUnauthorized => ScriptTerms.private_match_error_unauthorized,
        JoinPrivateMatchResponse.Types.Status.ErrorMatchNotFound => ScriptTerms.private_match_error_no_match_found,
        JoinPrivateMatchResponse.Types.Status.InvalidAssets => ScriptTerms.match_error_invalid_assets,
        JoinPrivateMatchResponse.Types.Status.AssetsValidationError => ScriptTerms.match_error_assets_validation_error,
        JoinPrivateMatchResponse.Types.Status.ErrorAlreadyInMatch => ScriptTerms.private_match_error_already_in_match,
        JoinPrivateMatchResponse.Types.Status.ErrorUnknown => ScriptTerms.private_match_error_unknown,
        _ => Unhandled(status),
    };

    public static string GetErrorStatusTerm(JoinPrivateMatchResult.Types.Status status) => status switch
    {
        JoinPrivateMatchResult.Types.Status.Success => "",
        JoinPrivateMatchResult.Types.Status.ErrorPlayersFull => ScriptTerms.private_match_error_player_full,
        JoinPrivateMatchResult.Types.Status.ErrorSpectatorsFull => ScriptTerms.private_match_error_spectator_full,
        JoinPrivateMatchResult.Types.Status.ErrorUnknown => ScriptTerms.private_match_error_unknown,
        _ => Unhandled(status),
    };

    public static string GetErrorStatusTerm(CreatePrivateMatchResponse.Types.Status status) => status switch
    {
        CreatePrivateMatchResponse.Types.Status.Success => "",
        CreatePrivateMatchResponse.Types.Status.ErrorUnauthorized => ScriptTerms.private_match_error_unauthorized,
        CreatePrivateMatchResponse.Types.Status.InvalidAssets => ScriptTerms.match_error_invalid_assets,
        CreatePrivateMatchResponse.Types.Status.AssetsValidationError => ScriptTerms.match_error_assets_validation_error,
        CreatePrivateMatchResponse.Types.Status.ErrorAlreadyInMatch => ScriptTerms.private_match_error_already_in_match,
        CreatePrivateMatchResponse.Types.Status.ErrorUnknown => ScriptTerms.private_match_error_unknown,
        _ => Unhandled(status),
    };

    private static string Unhandled(Enum status)
    {
        World.Current.Log.Warning($"Unhandled error status {status}");
        return "";
    }
}
