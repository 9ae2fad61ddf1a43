using Borvane.Game.Core;

namespace Borvane.Game.Abilities;

/// <summary>
/// The clock of one character's abilities. It counts the inputs that the character runs, not the server's ticks, so that a shot
/// falls on the same input on the server as on the owner's screen, even if inputs are late.
/// </summary>
internal sealed class InputTime(AbilitySystemCharacter character) : IGameplayTimeService
{
    /// <summary>The most ticks that the clock can be late and still make up for.</summary>
    private const uint MostLate = 15;

    /// <summary>The most ticks that the clock advances at once: a charge that was delayed must not end in one leap.</summary>
    private const uint MostAtOnce = 2;

    private uint inputs;
    private uint due;
    private uint lastInput;
    private uint lastTick;
    private uint began;

    public IObservable<double> OnTick => Time.OnTick;

    public IObservable<double> OnPostTick => Time.OnPostTick;

    public IObservable<double> OnGameTick => Time.OnGameTick;

    public IObservable<double> OnUpdate => Time.OnUpdate;

    public IObservable<double> OnGameUpdate => Time.OnGameUpdate;

    public bool IsInGame => Time.IsInGame;

    public double DeltaTime => Time.DeltaTime;

    public uint Tick => character.HasOwner ? inputs : Time.Tick;

    public double TickDelta => Time.TickDelta;

    private IGameplayTimeService Time => field ??= ServiceLocator.Resolve<IGameplayTimeService>();

    /// <summary>
    /// Advances the clock when the character runs the input of an owner's tick. Ticks whose inputs were lost count as passed, but
    /// never more ticks than have passed on the server, so that a client can't speed up time. Nor can it save ticks up to finish a
    /// leap before others see it begin: missed ticks that are not made up for at once are added one per tick. Input 0 resets the
    /// clock for a new life.
    /// </summary>
    public void Run(uint input)
    {
        if (input == 0 || lastInput == 0)
        {
            inputs = 0;
            due = 0;
            lastInput = input;
            lastTick = began = input == 0 ? 0 : Time.Tick;
            return;
        }

        due = Math.Min(due + input - lastInput, Time.Tick - began);
        inputs = Math.Min(inputs + Math.Min(Time.Tick - lastTick + 1, MostAtOnce), due);
        lastInput = input;
        lastTick = Time.Tick;
        began = Math.Max(began, Time.Tick - Math.Min(Time.Tick, due + MostLate));
    }
}
