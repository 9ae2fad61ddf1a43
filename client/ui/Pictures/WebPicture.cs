using System.Diagnostics.CodeAnalysis;
using StbImageSharp;

namespace Borvane.Client.Ui.Pictures;

/// <summary>Small pictures from the web, as PNG, JPEG, GIF or BMP.</summary>
public static class WebPicture
{
    private const int MostBytes = 1_000_000;
    private const int MostPixelsAcross = 1024;

    public static bool IsAddress([NotNullWhen(true)] string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var found) && found.Scheme is ("https" or "http");

    public static IObservable<byte[]> Download(string address) =>
        (WebRequest.Get(address) with { MostBytes = MostBytes }).Select(reply => reply.Body);

    /// <summary>Decodes a picture. Throws if the format is another one or the picture is too large.</summary>
    public static ScreenPicture Read(byte[] file)
    {
        using var stream = new MemoryStream(file);
        if (ImageInfo.FromStream(stream) is not { Width: > 0 and <= MostPixelsAcross, Height: > 0 and <= MostPixelsAcross })
            throw new InvalidDataException($"The file is not a picture, or is larger than {MostPixelsAcross} x {MostPixelsAcross} pixels.");

        var picture = ImageResult.FromMemory(file, ColorComponents.RedGreenBlueAlpha);
        return new Texture(picture.Width, picture.Height, picture.Data);
    }
}
