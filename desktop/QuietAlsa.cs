using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Borvane.Desktop;

/// <summary>Linux's sound library writes a screenful to the console when there is no card; one line in the log is enough.</summary>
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
