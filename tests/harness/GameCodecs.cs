using System.Runtime.CompilerServices;
using Borvane.Game.Match;

namespace Borvane.Tests;

/// <summary>
/// Loads the game's assembly before the first test, as it registers the codecs of messages. A test that only uses messages would
/// not load it.
/// </summary>
internal static class GameCodecs
{
    [ModuleInitializer]
    internal static void Load() => RuntimeHelpers.RunModuleConstructor(typeof(MatchNetwork).Module.ModuleHandle);
}
