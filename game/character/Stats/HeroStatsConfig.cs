using Borvane.Game.Abilities;
using Borvane.Game.Core;
using Borvane.Protocol.Assets;

namespace Borvane.Game.Character;

/// <summary>Converts a hero's stat points to attribute values, and defines which attributes begin as a share of others.</summary>
public sealed class HeroStatsConfig : StatsConfigBase<AttributeScriptableObject, float>
{
    [Stored]
    private AttributeValueDependency[] attributeValueDependencies = [];

    public IReadOnlyList<AttributeValueDependency> AttributeValueDependencies => attributeValueDependencies;

    /// <summary>Converts a number of stat points to an attribute value.</summary>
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
    /// Corrects stat points that were received: removes unknown and duplicate stats, limits the others to the table, and adds
    /// missing ones with the minimum. A character that began without health could not die.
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

    /// <summary>Returns the initial value of an attribute that begins as a share of another one.</summary>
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
