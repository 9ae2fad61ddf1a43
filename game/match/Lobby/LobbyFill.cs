namespace Borvane.Game.Match;

/// <summary>
/// Adds fake players to the number that the lobby shows during its countdown. Real players who join take their places.
/// </summary>
public sealed class LobbyFill(ServerMatchConfig config, RandomSource random)
{
    /// <summary>Seconds until the next fake players join; 0 if not drawn yet.</summary>
    private int timerInterval;
    private int lastUpdateTime;

    public int FakePlayers { get; private set; }

    /// <summary>Returns how many players to show.</summary>
    /// <param name="shown">The number that was shown last.</param>
    public int Count(int countdown, int present, int most, int shown)
    {
        var cap = Math.Min(config.FakeNofMaxPlayer, Math.Max(most, 1) - 1);
        if (countdown >= 1 && cap - present >= 1)
            Grow(countdown, cap - present);

        if (present + FakePlayers > cap)
            FakePlayers = Math.Min(FakePlayers, Math.Max(0, shown - present));

        if (countdown == 0)
            FakePlayers = most - present;

        return Math.Min(present + FakePlayers, most);
    }

    private void Grow(int countdown, int free)
    {
        if (timerInterval == 0)
        {
            timerInterval = Math.Min(Draw(config.FakePlayerMinSlotDuration, config.FakePlayerMaxSlotDuration), countdown);
            lastUpdateTime = countdown;
        }

        if (lastUpdateTime - countdown < timerInterval)
            return;

        var slots = timerInterval == 0 ? 0 : countdown / timerInterval;
        var share = slots == 0 ? 0 : free / slots;
        if (share >= 1)
            FakePlayers = Math.Min(FakePlayers + Draw(1, share), free);

        timerInterval = 0;
    }

    private int Draw(int least, int below) => least >= below ? least : random.Range(least, below);
}
