namespace Borvane.Game.Core;

/// <summary>How packets travel to a match server.</summary>
public enum TransportType : byte
{
    Websocket = 0,
    Datagram = 1,
}

/// <summary>The transport that the client uses to reach its match server.</summary>
public sealed class TransportModel
{
    private readonly ReactiveProperty<TransportType> transportType = new(Core.TransportType.Datagram);

    public IReadOnlyReactiveProperty<TransportType> TransportType => transportType;

    public void SetTransport(TransportType transportType)
    {
        this.transportType.Value = transportType;
        World.Current.Log.Info($"[TransportModel] SetTransport: {transportType}");
    }
}

/// <summary>Makes the network use the transport that the model names.</summary>
[StepOrder(-1500)]
public sealed class TransportSelector : Component
{
    protected override void Enabled()
    {
        var type = ServiceLocator.Resolve<TransportModel>().TransportType.Value;
        Get<NetworkManager>()!.Transports.ClientUsesWebsocket = type switch
        {
            TransportType.Datagram => false,
            TransportType.Websocket => true,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Unknown transport."),
        };
    }
}
