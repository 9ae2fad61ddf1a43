using Borvane.Game.Core;

namespace Borvane.Client.Lobby;

/// <summary>The kinds of items that have a page on the marketplace, as the profile counts them.</summary>
public enum MarqvaleEndpointSuffixType
{
    Gadget = 0,
    Blueprint = 1,
    Parts = 2,
    SupplyCrate = 3,
    Hero = 4,
}

/// <summary>A page that a screen leads to.</summary>
public sealed class OpenUrl : Component
{
    public required string Url { get; init; }

    /// <summary>Shows a page of the platform.</summary>
    /// <param name="pagePath">Begins with a slash.</param>
    public static void OpenNexaportUrl(string pagePath)
    {
        var platform = ProfileLoader.GetProfile().Nexaport;
        World.Current.OpenPage($"{platform.Scheme}://{platform.Hostname}{pagePath}");
    }

    /// <summary>Shows where others sell what the player looks for.</summary>
    public static void OpenMarqvaleUrl(MarqvaleEndpointSuffixType kind)
    {
        var profile = ProfileLoader.GetProfile();
        World.Current.OpenPage($"{profile.Marqvale.Scheme}://{profile.Marqvale.Hostname}/{profile.MarqvaleEndpointSuffix.Suffix[(int)kind]}");
    }

    public void Open() => World.OpenPage(Url);
}
