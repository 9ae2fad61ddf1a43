using System.Diagnostics;
using System.Net;

namespace Borvane.Network;

/// <summary>
/// Limits the number of connections, so that no single host can lock others out. When all places are taken, a new connection replaces
/// one that has not identified its player for a while, or at once an unaccepted one from an address that has more of them than its own.
/// </summary>
internal sealed class Doorway
{
    /// <summary>Enough for a full match, its spectators, and new players while an attacker connects from hundreds of addresses.</summary>
    private const int Places = 256;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    private readonly List<Guest> guests = [];

    /// <summary>Gives a new connection a place; null when all are taken and none can be freed.</summary>
    /// <param name="sendAway">Closes the new connection, should its place be taken later.</param>
    public Guest? Enter(IPAddress address, Action sendAway)
    {
        Guest? leaving = null;
        var guest = new Guest(address, sendAway);
        lock (guests)
        {
            if (guests.Count == Places)
            {
                leaving = FindWhoLeaves(address);
                if (leaving is null)
                    return null;

                guests.Remove(leaving);
            }

            guests.Add(guest);
        }

        leaving?.SendAway();
        return guest;
    }

    public void Leave(Guest guest)
    {
        lock (guests)
            guests.Remove(guest);
    }

    /// <summary>Finds the connection to close for a new one: the oldest of those that may be replaced.</summary>
    private Guest? FindWhoLeaves(IPAddress address)
    {
        var crowds = guests.Where(guest => guest.IsStranger).CountBy(guest => guest.Address).ToDictionary();
        var neighbours = crowds.GetValueOrDefault(address);
        return guests.Find(guest => guest.Age > Patience ? !guest.IsKnown : guest.IsStranger && crowds[guest.Address] > neighbours + 1);
    }

    internal sealed class Guest(IPAddress address, Action sendAway)
    {
        private readonly long came = Stopwatch.GetTimestamp();

        public IPAddress Address => address;

        public TimeSpan Age => Stopwatch.GetElapsedTime(came);

        /// <summary>The link of the connection, once there is one.</summary>
        public Link? Link { get; set; }

        /// <summary>Whether the server has not accepted the client yet.</summary>
        public bool IsStranger => Link?.User is not Connection { IsAuthenticated: true };

        /// <summary>Whether the client has identified its player.</summary>
        public bool IsKnown => Link?.User is Connection { IsKnown: true };

        public void SendAway() => sendAway();
    }
}
