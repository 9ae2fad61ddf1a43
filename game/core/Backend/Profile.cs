namespace Mixed;

/// <summary>All addresses that the game's programs connect to. The property names are those of the profile files.</summary>
public sealed record Profile
{
    /// <summary>The backend; a profile without one names "EMBEDDED" here.</summary>
    public Endpoint MetaServer { get; init; } = new();

    public Endpoint MatchServer { get; set; } = new();

    /// <summary>
    /// The hosting service's address in a region. {0} is replaced by the region's name. The region that answers first is the nearest.
    /// </summary>
    public string RegionEndpoint { get; init; } = "https://gamelift.{0}.amazonaws.com/";

    /// <summary>A web server with a correct clock. Clients set theirs by it.</summary>
    public string ClockAddress { get; init; } = "https://www.example.com/";

    public AppAnalytics AppAnalytics { get; init; } = new();

    /// <summary>The platform's pages.</summary>
    public Endpoint Nexaport { get; init; } = new();

    public long ChainId { get; init; }

    /// <summary>The marketplace's pages.</summary>
    public Endpoint Marqvale { get; init; } = new();

    public MarqvaleEndpointSuffix MarqvaleEndpointSuffix { get; init; } = new();
}

/// <summary>Where a server is reached.</summary>
public sealed record Endpoint
{
    public string Hostname { get; init; } = "";

    public int Port { get; init; }

    public bool IsSecure { get; set; }

    public string Scheme => IsSecure ? "https" : "http";

    public string BaseUrl => $"{Scheme}://{Hostname}:{Port}/";
}

/// <summary>Names of matchmaking regions. The client gets the current ones from the matchmaking service.</summary>
public sealed record MatchmakingRegions
{
    public string[] Regions { get; init; } = [];
}

/// <summary>Addresses and keys of the analytics services. A service without an address or key gets no data.</summary>
public sealed record AppAnalytics
{
    /// <summary>The relay's scheme and host, without a slash at the end.</summary>
    public string Endpoint { get; init; } = "";

    public string AppId { get; init; } = "";

    public string AppAuthorization { get; init; } = "";

    /// <summary>The address of the attribution service, which counts where players come from.</summary>
    public string AttributionCustomEventsUrl { get; init; } = "";

    public string AttributionSdkKey { get; init; } = "";
}

/// <summary>The marketplace's page for each kind of item, by the kind's number.</summary>
public sealed record MarqvaleEndpointSuffix
{
    public string[] Suffix { get; init; } = [];
}
