using Borvane.Client.Services;
using Borvane.Game.Core;

namespace Borvane.Client.Ui;

/// <summary>
/// The kinds of items that have a page on the marketplace. The values are indices into the profile's list of pages.
/// </summary>
public enum MarqvaleEndpointSuffixType
{
    Gadget = 0,
    Blueprint = 1,
    Parts = 2,
    SupplyCrate = 3,
    Hero = 4,
}

/// <summary>Where a link leads.</summary>
/// <param name="Url">A full address.</param>
/// <param name="NexaportPagePath">A page of the platform, used in place of the address. It begins with a slash.</param>
public sealed record UrlSettings(string Url, string NexaportPagePath = "", bool IsNexaport = false)
{
    public static UrlSettings Nexaport(string pagePath) => new("", pagePath, IsNexaport: true);
}

/// <summary>Replaces a link for players on some platforms.</summary>
public sealed record PlatformUrlSettings(PlatformModel.PlatformFlag PlatformFlags, UrlSettings UrlSettings);

/// <summary>A web page that a screen links to.</summary>
public sealed class OpenUrl : Component
{
    public required UrlSettings DefaultUrlSettings { get; init; }

    /// <summary>The first one that fits the player's platform is used.</summary>
    public IReadOnlyList<PlatformUrlSettings> PlatformOverrideUrlSettings { get; init; } = [];

    /// <summary>Whether the platform has pages to open. Offline it has none.</summary>
    public static bool HasPlatform => !ProfileLoader.IsEmbedded(ProfileLoader.GetProfile());

    /// <summary>Shows a page of the platform.</summary>
    /// <param name="pagePath">Begins with a slash.</param>
    public static void OpenNexaportUrl(string pagePath)
    {
        var platform = ProfileLoader.GetProfile().Nexaport;
        World.Current.OpenPage($"{platform.Scheme}://{platform.Hostname}{pagePath}");
    }

    /// <summary>Shows the marketplace's page for a kind of item.</summary>
    public static void OpenMarqvaleUrl(MarqvaleEndpointSuffixType kind)
    {
        var profile = ProfileLoader.GetProfile();
        World.Current.OpenPage($"{profile.Marqvale.Scheme}://{profile.Marqvale.Hostname}/{profile.MarqvaleEndpointSuffix.Suffix[(int)kind]}");
    }

    public void Open()
    {
        var settings = FindOverride() ?? DefaultUrlSettings;
        if (settings.IsNexaport)
            OpenNexaportUrl(settings.NexaportPagePath);
        else
            World.OpenPage(settings.Url);
    }

    private UrlSettings? FindOverride()
    {
        if (PlatformOverrideUrlSettings.Count == 0 || !ServiceLocator.TryResolve<PlatformModel>(out var platform))
            return null;

        var flag = (PlatformModel.PlatformFlag)(1 << (int)platform.SelectedPlatform.Value);
        return PlatformOverrideUrlSettings.FirstOrDefault(settings => settings.PlatformFlags.HasFlag(flag))?.UrlSettings;
    }
}
