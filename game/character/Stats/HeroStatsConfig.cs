using Borvane.Game.Abilities;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Character;

/// <summary>What a hero's stat points are worth, and which attributes begin as a share of others.</summary>
public sealed class HeroStatsConfig : StatsConfigBase<AttributeScriptableObject, float>
{
    [Stored]
    private AttributeValueDependency[] attributeValueDependencies = [];

    public IReadOnlyList<AttributeValueDependency> AttributeValueDependencies => attributeValueDependencies;

    /// <summary>What a number of stat points is worth.</summary>
    public bool TryConvertToAttributeValue(int points, AttributeScriptableObject? attribute, out float value)
    {
        value = 0;
        var index = StatValues.FindIndex(pair => Equals(pair.Stat, attribute));
        if (index < 0)
            return false;

        var place = points - MinPoints;
        if ((uint)place >= (uint)StatValues[index].Values.Length)
        {
            World.Current.Log.Error($"Unable to convert to attribute value from points: {points}, {attribute}");
            return false;
        }

        value = StatValues[index].Values[place];
        return true;
    }

    /// <summary>
    /// Stat points from outside: what names no stat, or one for the second time, goes, and the rest keeps to the table. What is
    /// missing is the least: who began without health could not die.
    /// </summary>
    public void Restrain(IList<CharacterStatValue> points)
    {
        for (var i = points.Count - 1; i >= 0; i--)
        {
            var name = points[i].Name;
            var stat = StatValues.FindIndex(pair => pair.Stat.Name == name);
            if (stat < 0 || points.Take(i).Any(earlier => earlier.Name == name))
                points.RemoveAt(i);
            else
                points[i].Value = Math.Clamp(Numbers.ToInt32(points[i].Value), MinPoints, MinPoints + StatValues[stat].Values.Length - 1);
        }

        foreach (var pair in StatValues)
        {
            if (!points.Any(point => point.Name == pair.Stat.Name))
                points.Add(new() { Name = pair.Stat.Name, Value = MinPoints });
        }
    }

    /// <summary>A value that begins as a share of another one.</summary>
    public bool TryGetDependentAttributeValue(AttributeValue[] values, AttributeScriptableObject? attribute, out float value)
    {
        value = 0;
        var index = attributeValueDependencies.FindIndex(dependency => Equals(dependency.DependentAttribute, attribute));
        if (index < 0)
            return false;

        var source = values.FindIndex(each => Equals(each.Attribute, attributeValueDependencies[index].Attribute));
        if (source < 0)
            return false;

        value = values[source].BaseValue * attributeValueDependencies[index].DependentAttributeMultiplier;
        return true;
    }
}

/// <summary>The dependent attribute begins at the attribute's value times the multiplier.</summary>
public struct AttributeValueDependency
{
    public AttributeScriptableObject Attribute;
    public AttributeScriptableObject DependentAttribute;

    [Range(0.01, 1)]
    public float DependentAttributeMultiplier;
}
