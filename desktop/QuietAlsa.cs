using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Borvane.Desktop;

/// <summary>
/// Silences the error messages of ALSA, which fill the console when there is no sound card. The game logs one line instead.
/// </summary>
internal static unsafe class QuietAlsa
{
    public static void Begin()
    {
        if (OperatingSystem.IsLinux()
            && NativeLibrary.TryLoad("libasound.so.2", out var library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* format)
    {
    }
}
