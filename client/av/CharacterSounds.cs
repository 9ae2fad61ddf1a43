using Borvane.Game.Character;
using WQZ.Audio;

namespace Borvane.Client.Av;

/// <summary>What a hit sounds like: to another character, or to the player's own.</summary>
public enum DamageAudioType
{
    NormalTarget = 0,
    NormalSelf = 1,
    CriticalTarget = 2,
    CriticalSelf = 3,
    ArmourTarget = 4,
    ArmourSelf = 5,
}

/// <summary>What is heard of a character. Much of it differs between the player's own and all others.</summary>
public sealed class CharacterSounds : DataAsset
{
    public AudioPlayerScriptableObject OnBushEnter = null!;
    public AudioPlayerScriptableObject OnEnemyBushEnter = null!;

    /// <summary>A step, by how well the character can be seen.</summary>
    public SerializableDictionary<CharacterVisibilityState, AudioPlayerScriptableObject> OnMoveSfxTable = [];

    /// <inheritdoc cref="OnMoveSfxTable"/>
    public SerializableDictionary<CharacterVisibilityState, AudioPlayerScriptableObject> OnEnemyMoveSfxTable = [];

    public AudioPlayerScriptableObject OnSwapWeapons = null!;
    public SerializableDictionary<DamageAudioType, AudioPlayerScriptableObject> OnDamageSfxTable = [];
    public AudioPlayerScriptableObject OnPlayerDie = null!;
    public AudioPlayerScriptableObject OnEnemyDie = null!;
}
