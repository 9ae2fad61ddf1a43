using Borvane.Client.Flow.State;
using Borvane.Game.Core;
using Borvane.Game.Match;

namespace Borvane.Client.Services;

/// <summary>Sends analytics events about what players do and how smoothly matches run. A component of the first scene.</summary>
public sealed class ClientAnalyticsService : Singleton<ClientAnalyticsService>
{
    private readonly CompositeDisposable disposable = [];
    private readonly AwsAnalyticsPublisher analyticsPublisher = new();
    private ClientAnalyticsSessionModel batch = null!;
    private MatchSessionModel matchSessionModel = null!;

    /// <summary>Seconds between two measurements of frame rate and ping.</summary>
    public float IntervalToTrack { get; init; } = 5;

    public PlayerPerformanceReportAnalyticsEvent? PlayerPerformanceReportAnalytics { get; set; }

    private static SessionModel Session => ServiceLocator.Resolve<SessionModel>();

    public void SendLoginData() => ClientTimeUtility.GetTimeObservable().Subscribe(this, time => SendAnalyticsEvent(new PlayerLoginEvent(
        Session.SaveGameId.Value, Session.ConnectedAccount.Value, Session.SessionId.Value, SessionModel.GetCurrentClientVersion(), time)));

    public void SendAnalyticsEvent(BaseVersionedAnalytics analyticsEvent) => SendBatchAnalyticsEvents([analyticsEvent]);

    public void SendBatchAnalyticsEvents(IReadOnlyList<BaseVersionedAnalytics> events)
    {
        analyticsPublisher.Publish(BaseVersionedAnalytics.BatchExtractRawInfo(events));
        foreach (var each in events)
            analyticsPublisher.PublishAttributionCustomEvent(each, Session.ConnectedAccount.Value, Session.SaveGameId.Value);
    }

    /// <summary>Begins to measure frame rate and ping for the next match.</summary>
    public void MatchMakingBegin()
    {
        disposable.Clear();
        disposable.Add(ClientTimeUtility.GetTimeObservable().Subscribe(time => PlayerPerformanceReportAnalytics =
            new(Session.SaveGameId.Value, Session.ConnectedAccount.Value, Session.SessionId.Value, time)));
        var flow = ServiceLocator.Resolve<IClientStateMachine>();
        disposable.Add(World.Every(IntervalToTrack).Where(_ => flow.State.Value == ClientState.InGame).Subscribe(_ =>
            PlayerPerformanceReportAnalytics?.AddFpsAndPing(1 / MathF.Max(0.001f, World.Clock.Delta), NetworkManager.Instance?.Time.RoundTripTime ?? 0)));
    }

    public void SendPlayerPerformanceData()
    {
        if (PlayerPerformanceReportAnalytics is { } report)
        {
            report.WriteToMatchPerformanceAnalytics(matchSessionModel.MatchGuid.Value ?? "");
            SendAnalyticsEvent(report);
        }

        PlayerPerformanceReportAnalytics = null;
        disposable.Clear();
    }

    protected override void Started()
    {
        if (Instance != this)
            return;

        matchSessionModel = ServiceLocator.Resolve<MatchSessionModel>();
        ServiceLocator.Register(this);
        ServiceLocator.Register(batch = new ClientAnalyticsSessionModel());
    }

    protected override void Destroyed()
    {
        batch?.CleanUp();
        disposable.Dispose();
        ServiceLocator.Unregister(this);
        base.Destroyed();
    }
}

/// <summary>Collects small events and sends them in batches of six, or after some minutes as many as there are.</summary>
public sealed class ClientAnalyticsSessionModel
{
    public static readonly int MAX_EVENT_ITEMS = 5;
    public static readonly long MAX_INTERVAL_SECONDS = 300;

    private readonly List<BaseVersionedAnalytics> sessionAnalyticsEvents = [];
    private readonly SerialDisposable timerDisposable = new();
    private readonly IDisposable asking;
    private double deviceToTimeDifference;

    public ClientAnalyticsSessionModel()
    {
        RestartTimer();
        asking = ClientTimeUtility.GetTimeObservable().Subscribe(time => deviceToTimeDifference = DateTimeUtility.EpochSecondTimeNow - time);
        World.Current.Quitting += CleanUp;
    }

    /// <summary>Seconds since 1970, corrected by the network's time.</summary>
    public double AnalyticsEventNow => DateTimeUtility.EpochSecondTimeNow - deviceToTimeDifference;

    public void AddSessionAnalyticsEvent(BaseVersionedAnalytics analyticsEvent)
    {
        sessionAnalyticsEvents.Add(analyticsEvent);
        if (sessionAnalyticsEvents.Count > MAX_EVENT_ITEMS)
            Flush();
    }

    /// <summary>Sends the remaining events.</summary>
    internal void CleanUp()
    {
        Flush();
        timerDisposable.Dispose();
        asking.Dispose();
    }

    private void Flush()
    {
        if (sessionAnalyticsEvents.Count > 0 && ServiceLocator.TryResolve<ClientAnalyticsService>(out var service))
            service.SendBatchAnalyticsEvents([.. sessionAnalyticsEvents]);

        sessionAnalyticsEvents.Clear();
        RestartTimer();
    }

    private void RestartTimer() => timerDisposable.Disposable = World.Current.After(MAX_INTERVAL_SECONDS).Subscribe(_ => Flush());
}
