using Borvane.Game.Abilities;
using Borvane.Game.Character;
using Borvane.Game.Combat;

namespace Borvane.Client.Match.Overlays;

/// <summary>
/// Lists the abilities, attributes, effects and tags of the followed character. For the player's own it shows the predicted
/// values, in colour where the server's differ.
/// </summary>
public sealed class AbilityReadout : Component
{
    private const int FirstLine = 8;

    /// <summary>Leaves room for the number of living players above.</summary>
    private const int FirstLineAtRight = 4;

    private static readonly Color Title = Color.Hex(0xFFD34D);
    private static readonly Color OnlyPredicted = Color.Hex(0xFFB070);
    private static readonly Color OnlyServer = Color.Hex(0x6FD3FF);

    private PlayerManager players = null!;

    protected override void Started() => players = ServiceLocator.Resolve<PlayerManager>();

    protected override void Update()
    {
        if (players.TrackedEntity.Value is not { IsValid: true } player)
            return;

        WriteAbilities(player);
        var lines = new OverlayLines(World.View.Screen, FirstLineAtRight, TextAlign.Right);
        var shown = player.AbilitySystemCharacter;
        var server = player.ServerAbilitySystemCharacter;
        WriteAttributes(ref lines, shown, server);
        lines.Write("Effects", Title);
        WriteEffects(ref lines, shown, server);
        lines.Write("Tags", Title);
        foreach (var tag in shown.GrantedGameplayTags)
            lines.Write(tag.AssetName, server.GrantedGameplayTags.Contains(tag) ? null : OnlyPredicted);

        foreach (var tag in server.GrantedGameplayTags)
        {
            if (!shown.GrantedGameplayTags.Contains(tag))
                lines.Write(tag.AssetName, OnlyServer);
        }
    }

    private void WriteAbilities(PlayerEntity player)
    {
        var lines = new OverlayLines(World.View.Screen, FirstLine);
        lines.Write("Abilities", Title);
        Write(ref lines, player.WeaponManager.GetAbilitySpec());
        for (var slot = AbilityType.HeroAbility; slot <= AbilityType.GadgetAbility; slot++)
            Write(ref lines, player.AbilityManager.GetAbilitySpec(slot)?.Value);

        foreach (var perk in player.AbilityManager.PerksAbilitySpecs)
            Write(ref lines, perk);
    }

    private static void Write(ref OverlayLines lines, AbilitySpec? ability)
    {
        if (ability is null)
            return;

        var cooldown = ability.CheckCooldown().TimeRemaining;
        var state = ability.IsActive.Value ? "active"
            : ability.IsWindingUp.Value ? "winding up"
            : cooldown > 0 ? $"{cooldown:0.0} s"
            : ability.CanActivateAbility() ? "ready" : "blocked";
        lines.Write($"{ability.Ability.AssetName}: {state}");
    }

    private static void WriteAttributes(ref OverlayLines lines, AbilitySystemCharacter shown, AbilitySystemCharacter server)
    {
        lines.Write("Attributes", Title);
        foreach (var attribute in NetworkedScriptableObjects.Instance!.Attributes)
        {
            if (!shown.AttributeComponent.GetAttributeValue(attribute, out var value))
                continue;

            var confirmed = server.CurrentOf(attribute);
            if (value.CurrentValue == confirmed)
                lines.Write($"{attribute.Name} {confirmed:0.##}");
            else
                lines.Write($"{attribute.Name} {value.CurrentValue:0.##}, server {confirmed:0.##}", OnlyPredicted);
        }
    }

    private static void WriteEffects(ref OverlayLines lines, AbilitySystemCharacter shown, AbilitySystemCharacter server)
    {
        foreach (var effect in shown.AppliedGameplayEffects)
            Write(ref lines, effect.spec, Has(server, effect.spec) ? null : OnlyPredicted);

        foreach (var effect in server.AppliedGameplayEffects)
        {
            if (!Has(shown, effect.spec))
                Write(ref lines, effect.spec, OnlyServer);
        }
    }

    private static void Write(ref OverlayLines lines, GameplayEffectSpec effect, Color? color)
    {
        var asset = effect.GameplayEffect;
        var isEndless = asset.GameplayEffect.DurationPolicy == DurationPolicy.Infinite;
        lines.Write(isEndless ? asset.AssetName : $"{asset.AssetName} {effect.DurationRemaining:0.0} s", color);
    }

    private static bool Has(AbilitySystemCharacter character, GameplayEffectSpec effect) =>
        character.AppliedGameplayEffects.Any(other => other.spec.GameplayEffect == effect.GameplayEffect);
}
