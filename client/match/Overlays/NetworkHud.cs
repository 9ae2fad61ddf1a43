namespace Borvane.Client.Match.Overlays;

/// <summary>Shows ping and traffic, together with everything below its root. F3 shows and hides it all.</summary>
public sealed class NetworkHud : Component
{
    private static readonly TimeSpan DoubleClick = TimeSpan.FromMilliseconds(350);

    private NetworkManager? networkManager;
    private DateTime lastClick;
    private string bytesReceivedText = "";
    private string bytesSentText = "";

    /// <summary>Active while the overlay is shown.</summary>
    public required SceneObject Root { get; init; }

    /// <summary>Two quick clicks on it do the same, for devices without a keyboard.</summary>
    public IButton? TouchTrigger { get; init; }

    protected override void Started()
    {
        Root.IsActive = false;
        networkManager = NetworkManager.Instance;
        TouchTrigger?.Clicked.Listen(this, _ =>
        {
            var now = World.Clock.UtcNow;
            if (now - lastClick <= DoubleClick)
                Toggle();

            lastClick = now;
        });
    }

    protected override void Update()
    {
        if (World.Input.Keyboard.IsReleased(Key.F3))
            Toggle();

        if (!Root.IsActive || networkManager is null)
            return;

        var lines = new OverlayLines(World.View.Screen);
        lines.Write($"Ping: {networkManager.Time.RoundTripTime}ms");
        lines.Write(bytesReceivedText);
        lines.Write(bytesSentText);
    }

    protected override void Destroyed() => networkManager?.Client.TrafficReported -= ShowTraffic;

    private void Toggle()
    {
        Root.IsActive = !Root.IsActive;
        if (networkManager is null)
        {
            if (Root.IsActive)
                Log.Error("NetworkManager not found, HUD will not function.", this);
        }
        else if (Root.IsActive)
        {
            networkManager.Client.TrafficReported += ShowTraffic;
        }
        else
        {
            networkManager.Client.TrafficReported -= ShowTraffic;
        }
    }

    private void ShowTraffic(Traffic traffic)
    {
        bytesReceivedText = $"Bytes Received: {traffic.BytesReceived} ";
        bytesSentText = $"Bytes Sent: {traffic.BytesSent}";
    }
}
