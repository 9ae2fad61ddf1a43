using System.Globalization;
using Borvane.Game.Core;

namespace Borvane.Client.Match.Entrance;

/// <summary>The command line's options for the connection to the match server.</summary>
public sealed record ConnectionOptions
{
    /// <summary>The options, in the form that <see cref="CommandLineHelper.RefuseUnknown"/> expects.</summary>
    public static readonly string[] Known = ["--connect HOST:PORT", "--transport websocket", "--round-trip MILLISECONDS", "--loss PERCENT"];

    /// <summary>The server named by "--connect HOST:PORT"; null to play on a server that this machine starts.</summary>
    public ServerAddress? Server { get; init; }

    /// <summary>Set by "--transport websocket".</summary>
    public TransportType Transport { get; init; } = TransportType.Datagram;

    /// <summary>Simulated latency and packet loss: "--round-trip MS" and "--loss PERCENT".</summary>
    public LinkConditions Conditions { get; init; } = LinkConditions.Perfect;

    /// <summary>Throws an <see cref="ArgumentException"/> that explains the option when its value is not valid.</summary>
    public static ConnectionOptions Read() => new()
    {
        Server = ReadServer(),
        Transport = ReadTransport(),
        Conditions = new LinkConditions(ReadNumber("--round-trip", 10_000), ReadNumber("--loss", 90) / 100),
    };

    /// <summary>Registers the options for the code that opens the connection.</summary>
    public void Apply()
    {
        ServiceLocator.Register(this);
        if (Transport != TransportType.Datagram)
            ServiceLocator.Resolve<TransportModel>().SetTransport(Transport);

        if (Conditions != LinkConditions.Perfect)
            ServiceLocator.Register(Worsen(new TransportSet()));
    }

    /// <summary>Adds the simulated latency and loss to the client's transports.</summary>
    public TransportSet Worsen(TransportSet transports)
    {
        if (Conditions == LinkConditions.Perfect)
            return transports;

        var datagram = transports.Datagram;
        var websocket = transports.Websocket;
        transports.Datagram = () => new ConditionedTransport(datagram(), Conditions);
        transports.Websocket = isSecure => new ConditionedTransport(websocket(isSecure), Conditions);
        return transports;
    }

    private static ServerAddress? ReadServer()
    {
        if (!CommandLineHelper.TryCommandLineArg("--connect", out var value))
            return null;

        return value?.LastIndexOf(':') is > 0 and var colon && ushort.TryParse(value[(colon + 1)..], out var port) && port > 0
            ? new(value[..colon], port)
            : throw new ArgumentException("--connect needs a host and a port, as in --connect 192.168.0.5:7770");
    }

    private static TransportType ReadTransport()
    {
        if (!CommandLineHelper.TryCommandLineArg("--transport", out var value))
            return TransportType.Datagram;

        return value switch
        {
            "websocket" => TransportType.Websocket,
            "datagram" => TransportType.Datagram,
            _ => throw new ArgumentException("--transport takes websocket or datagram"),
        };
    }

    private static double ReadNumber(string name, double atMost)
    {
        if (!CommandLineHelper.TryCommandLineArg(name, out var value))
            return 0;

        return double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && number >= 0 && number <= atMost
            ? number
            : throw new ArgumentException($"{name} takes a number from 0 to {atMost}");
    }
}
