using Borvane.Game.Character;
using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>The sounds of hits, on other characters or on the player's own.</summary>
public enum DamageAudioType
{
    NormalTarget = 0,
    NormalSelf = 1,
    CriticalTarget = 2,
    CriticalSelf = 3,
    ArmourTarget = 4,
    ArmourSelf = 5,
}

/// <summary>The sounds of a character. Many of them differ between the player's own and all others.</summary>
public sealed class CharacterSounds : DataAsset
{
    public AudioPlayerScriptableObject OnBushEnter = null!;
    public AudioPlayerScriptableObject OnEnemyBushEnter = null!;

    /// <summary>The sound of a step, by how well the character can be seen.</summary>
    public SerializableDictionary<CharacterVisibilityState, AudioPlayerScriptableObject> OnMoveSfxTable = [];

    /// <inheritdoc cref="OnMoveSfxTable"/>
    public SerializableDictionary<CharacterVisibilityState, AudioPlayerScriptableObject> OnEnemyMoveSfxTable = [];

    public AudioPlayerScriptableObject OnSwapWeapons = null!;
    public SerializableDictionary<DamageAudioType, AudioPlayerScriptableObject> OnDamageSfxTable = [];
    public AudioPlayerScriptableObject OnPlayerDie = null!;
    public AudioPlayerScriptableObject OnEnemyDie = null!;
}
