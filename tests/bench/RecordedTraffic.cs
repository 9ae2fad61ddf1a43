using Borvane.Network;
using Borvane.Tests;

namespace Borvane.Bench;

/// <summary>
/// The traffic that a server has received in a match. Replaying it costs the server as much as real clients, without running
/// them.
/// </summary>
internal sealed class RecordedTraffic
{
    private readonly List<Event> events = [];

    private enum Kind
    {
        Opened,
        Received,
        Closed,
    }

    /// <summary>Records everything that a transport receives, and passes it on.</summary>
    public Transport Record(Transport inner, Func<double> time) => new Recorder(this, inner, time);

    /// <summary>Returns a transport that receives the recorded traffic at the same times.</summary>
    public Transport Replay(Func<double> time) => new Player(this, time);

    private readonly record struct Event(double Time, Kind Kind, int Link, Channel Channel, byte[] Data);

    private sealed class Recorder(RecordedTraffic traffic, Transport inner, Func<double> time) : TappedTransport(inner)
    {
        private readonly List<Link> links = [];

        public override void Opened(Link link)
        {
            links.Add(link);
            AddEvent(Kind.Opened, link, default, []);
            base.Opened(link);
        }

        public override void Received(Link link, ReadOnlySpan<byte> data, Channel channel)
        {
            AddEvent(Kind.Received, link, channel, data.ToArray());
            base.Received(link, data, channel);
        }

        public override void Closed(Link link)
        {
            AddEvent(Kind.Closed, link, default, []);
            base.Closed(link);
        }

        private void AddEvent(Kind kind, Link link, Channel channel, byte[] data) =>
            traffic.events.Add(new(time(), kind, links.IndexOf(link), channel, data));
    }

    private sealed class Player(RecordedTraffic traffic, Func<double> time) : Transport
    {
        private readonly List<ReplayedLink> links = [];
        private int next;

        public override string TypeName => "Replay";

        public override bool IsRealTime => false;

        public override bool Listen(int port) => true;

        public override void Connect(string host, int port, ReadOnlyMemory<byte> greeting) => throw new NotSupportedException("A recording can't connect to a server.");

        public override void Poll(ILinkListener listener)
        {
            for (; next < traffic.events.Count && traffic.events[next].Time <= time(); next++)
            {
                var due = traffic.events[next];
                switch (due.Kind)
                {
                    case Kind.Opened:
                        links.Add(new ReplayedLink(due.Link));
                        listener.Opened(links[^1]);
                        break;
                    case Kind.Received:
                        listener.Received(links[due.Link], due.Data, due.Channel);
                        break;
                    default:
                        listener.Closed(links[due.Link]);
                        break;
                }
            }
        }

        public override void Stop()
        {
        }
    }

    private sealed class ReplayedLink(int number) : Link
    {
        public override string Address => $"replay:{number}";

        public override void Send(ReadOnlySpan<byte> data, Channel channel)
        {
        }

        public override void Close()
        {
        }
    }
}
