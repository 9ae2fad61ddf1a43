using Borvane.Game.Combat;
using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>Plays the sounds of an aircraft as it arrives, hovers and leaves.</summary>
public sealed class AircraftAudio : Component
{
    private readonly CompositeDisposable disposables = [];

    public required AudioPlayerScriptableObject SpawnInSfx { get; init; }

    public required AudioPlayerScriptableObject IdleSfx { get; init; }

    public required AudioPlayerScriptableObject SpawnOutSfx { get; init; }

    public AudioPlayerScriptableObject? CurrentPlayingSfx { get; private set; }

    protected override void Enabled() => Get<AircraftEntity>()!.CurrentState.Listen(this, disposables, state =>
    {
        switch (state)
        {
            case AircraftState.SpawnIn:
                Play(SpawnInSfx);
                break;
            case AircraftState.Active:
                Play(IdleSfx);
                break;
            case AircraftState.SpawnOut:
                Play(SpawnOutSfx);
                break;
        }
    });

    protected override void Disabled()
    {
        disposables.Clear();
        CurrentPlayingSfx?.Stop();
        CurrentPlayingSfx = null;
    }

    private void Play(AudioPlayerScriptableObject sound)
    {
        CurrentPlayingSfx?.Stop();
        sound.Play(Object, followObject: true);
        CurrentPlayingSfx = sound;
    }
}
