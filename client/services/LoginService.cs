using Borvane.Protocol.Authentication;
using Status = Borvane.Protocol.Authentication.AuthResponse.Types.Status;

namespace Borvane.Client.Services;

/// <summary>Signs the player in to the backend and out of it.</summary>
public interface ILoginService
{
    /// <summary>Emits one value when it worked; fails with a <see cref="Wallet.LoginException"/> when the backend refuses.</summary>
    IObservable<Unit> NexaportLogin(NexaportAccessToken accessToken);

    IObservable<Unit> Disconnect();

    IReadOnlyReactiveProperty<bool> IsLoggedIn { get; }
}

public static class Wallet
{
    /// <summary>The backend refused the player.</summary>
    /// <param name="status">The status in the backend's reply, as a number.</param>
    public sealed class LoginException(string message, int status) : Exception(message)
    {
        public int Status { get; } = status;
    }
}

/// <inheritdoc cref="ILoginService"/>
public sealed class LoginService : ILoginService
{
    private readonly IApiService apiService;
    private readonly SessionModel sessionModel;
    private readonly ReactiveProperty<bool> isLoggedInServer = new();
    private readonly ReactiveProperty<bool> isLoggedIn;

    public LoginService(IApiService apiService, SessionModel sessionModel)
    {
        this.apiService = apiService;
        this.sessionModel = sessionModel;
        isLoggedIn = new(isLoggedInServer.CombineLatest(sessionModel.ConnectedAccount, (isIn, account) => isIn && account.Length > 0), false);
    }

    public IReadOnlyReactiveProperty<bool> IsLoggedIn => isLoggedIn;

    public IObservable<Unit> NexaportLogin(NexaportAccessToken accessToken) => Observable
        .Defer(() => apiService.NexaportLogin(accessToken))
        .FirstAsync()
        .Select(reply =>
        {
            var wallet = accessToken.WalletAddress ?? "";
            sessionModel.SetConnectedAccount(wallet);
            if (reply.Status != Status.Success)
            {
                isLoggedInServer.SetValueAndForceNotify(false);
                throw Refuse(reply.Status, wallet);
            }

            Accept(reply);
            return Unit.Default;
        });

    public IObservable<Unit> Disconnect() => Observable
        .Defer(() => apiService.Disconnect(sessionModel.ConnectedAccount.Value))
        .FirstAsync()
        .Do(_ =>
        {
            sessionModel.SetConnectedAccount("");
            sessionModel.SetSaveGameId("");
            sessionModel.AuthorizationId.Value = "";
            ServerApiHelper.Forget();
            isLoggedInServer.SetValueAndForceNotify(false);
        });

    private static Exception Refuse(Status status, string wallet)
    {
        var message = status switch
        {
            Status.ClientUpdateRequired => "Client Update Required",
            Status.MaintenanceInProgress => "Maintenance in Progress",
            Status.UnsupportedLoginMethod => "Unsupported Login Method",
            Status.InvalidSession => "Invalid Session",
            Status.InvalidIdentity => $"Fake wallet address {wallet} not verified.",
            _ => null,
        };
        return message is null
            ? new ArgumentOutOfRangeException(nameof(status), status, "The backend answered the login with an unknown status.")
            : new Wallet.LoginException(message, (int)status);
    }

    private void Accept(AuthResponse reply)
    {
        sessionModel.SetSessionId(reply.SessionId);
        sessionModel.SetSaveGameId(reply.Authorization.PlayerId);
        sessionModel.AuthorizationId.Value = reply.Authorization.AuthorizationId;
        if (ServiceLocator.TryResolve<ClientAnalyticsService>(out var analytics))
            analytics.SendLoginData();

        isLoggedInServer.SetValueAndForceNotify(true);
    }
}
