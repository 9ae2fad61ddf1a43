using System.Reflection;
using System.Runtime.CompilerServices;

namespace Borvane.Utility;

/// <summary>Makes objects of classes that let only themselves make them.</summary>
public static class SerializableObjectUtility
{
    /// <summary>An empty object, on which the private constructor without parameters has run if there is one.</summary>
    public static T InstantiateObject<T>()
        where T : class
    {
        var made = (T)RuntimeHelpers.GetUninitializedObject(typeof(T));
        typeof(T).GetConstructor(BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)?.Invoke(made, null);
        return made;
    }
}
