using System.Reflection;
using System.Runtime.CompilerServices;

namespace Borvane.Utility;

/// <summary>Creates objects of classes with private constructors.</summary>
public static class SerializableObjectUtility
{
    /// <summary>Creates an object and runs its private constructor without parameters, if there is one.</summary>
    public static T InstantiateObject<T>()
        where T : class
    {
        var made = (T)RuntimeHelpers.GetUninitializedObject(typeof(T));
        typeof(T).GetConstructor(BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes)?.Invoke(made, null);
        return made;
    }
}
