namespace Borvane.Client.Ui.Look;

/// <summary>Icons, as characters of a font: they can have any size and colour, and a rim.</summary>
public static class Icons
{
    public const string Add = "\uE145";
    public const string ArrowBack = "\uE5C4";
    public const string ArrowDropDown = "\uE5C5";
    public const string ArrowDropUp = "\uE5C7";
    public const string ArrowUpward = "\uE5D8";
    public const string Autorenew = "\uE028";
    public const string Bolt = "\uEA0B";
    public const string Bomb = "\uF568";
    public const string Check = "\uE5CA";
    public const string ChevronLeft = "\uE408";
    public const string ChevronRight = "\uE409";
    public const string Close = "\uE14C";
    public const string ContentCopy = "\uE14D";
    public const string CrisisAlert = "\uEBE9";
    public const string Crown = "\uECB3";
    public const string Cyclone = "\uEBD5";
    public const string Diamond = "\uEAD5";
    public const string DirectionsRun = "\uE566";
    public const string Download = "\uE171";
    public const string Error = "\uE000";
    public const string Explosion = "\uF685";
    public const string Favorite = "\uE87D";
    public const string Group = "\uE7EF";
    public const string Handshake = "\uEBCB";
    public const string Healing = "\uE3F3";
    public const string Helicopter = "\uF60C";
    public const string Info = "\uE88E";
    public const string Keyboard = "\uE312";
    public const string LocalFireDepartment = "\uEA05";
    public const string Lock = "\uE88D";
    public const string Logout = "\uE9BA";
    public const string Looks = "\uE3FC";
    public const string MilitaryTech = "\uEA3F";
    public const string Mouse = "\uE323";
    public const string MusicNote = "\uE3A1";
    public const string MyLocation = "\uE1B3";
    public const string North = "\uF1E0";
    public const string OpenInNew = "\uE895";
    public const string Person = "\uE7FD";
    public const string Public = "\uE80B";
    public const string Redeem = "\uE8B1";
    public const string Refresh = "\uE5D5";
    public const string Remove = "\uE15B";
    public const string Schedule = "\uE192";
    public const string Settings = "\uE8B8";
    public const string Shield = "\uE75B";
    public const string Skull = "\uF89A";
    public const string SmartDisplay = "\uF06A";
    public const string Speed = "\uE9E4";
    public const string SportsMartialArts = "\uEAE9";
    public const string Sprint = "\uF81F";
    public const string Star = "\uE838";
    public const string Storefront = "\uEA12";
    public const string SwapVert = "\uE0C3";
    public const string Swords = "\uF889";
    public const string Target = "\uE719";
    public const string Trophy = "\uE71A";
    public const string Tune = "\uE429";
    public const string Visibility = "\uE417";
    public const string VolumeUp = "\uE050";
    public const string Warning = "\uE002";
    public const string WaterDrop = "\uE798";
    public const string WifiOff = "\uE648";

    private static readonly Dictionary<string, string> ByName = typeof(Icons).GetFields().ToDictionary(icon => icon.Name, icon => (string)icon.GetValue(null)!);

    /// <summary>Finds an icon by its name in the content: "Shield" for <see cref="Shield"/>. Empty if there is none.</summary>
    public static string Named(string? name) => name is null ? "" : ByName.GetValueOrDefault(name, "");
}
