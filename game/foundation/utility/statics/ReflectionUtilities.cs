/*
 * Searches the assemblies loaded at the time of the call, scanning them anew each time, and
 * filters their types by root and kind.
 */
namespace Tavrin.Base.Utility.Statics;

public static class ReflectionUtilities
{
    public static Type[] GetAllTypes() => [.. AppDomain.CurrentDomain.GetAssemblies().SelectMany(assembly => assembly.GetTypes())];

    /// <summary>
    /// The root itself passes IsAssignableFrom, so it is returned too if the condition accepts it.
    /// </summary>
    public static List<Type> GetTypesInheritingOf(Type root, Func<Type, bool> condition) =>
        [.. GetAllTypes().Where(t => root.IsAssignableFrom(t) && condition(t))];

    /// <summary>Returns the classes that aren't abstract.</summary>
    public static List<Type> GetEndImplementionsTypesInheritingOf(Type root) =>
        GetTypesInheritingOf(root, t => !t.IsInterface && !t.IsAbstract);
    public static List<Type> GetInterfaceTypesInheritingOf(Type root) => GetTypesInheritingOf(root, t => t.IsInterface);
    /// <summary>
    /// Interfaces count as abstract in reflection, so they are returned here too.
    /// </summary>
    public static List<Type> GetAbstractTypesInheritingOf(Type root) => GetTypesInheritingOf(root, t => t.IsAbstract);
}
