using System.Reflection;

namespace Wemble.LocalServices;

/// <summary>
/// Makes a function that calls a route's handler with an array of arguments, without reflection in each call.
/// </summary>
/// <remarks>
/// With reflection, the exception of a refused request would pass through native code of .NET. Under Wine the thread then dies at its next
/// exception, which stopped the game from saving.
/// </remarks>
static class TypedCall
{
    static readonly MethodInfo[] converters = typeof(TypedCall).GetMethods(BindingFlags.Static | BindingFlags.NonPublic);

    /// <returns>A function that takes the handler's arguments in their order. It returns null if the handler returns nothing.</returns>
    public static Func<object?[], object?> Of(Delegate handler)
    {
        // The comments at the ends of the lines show the values for this handler: object Handle(World world, string id)
        var method = handler.Method;
        bool hasResult = method.ReturnType != typeof(void);
        var parameters = method.GetParameters().Select(parameter => parameter.ParameterType);
        Type[] types = hasResult ? [.. parameters, method.ReturnType] : [.. parameters];  // World, string, object

        string name = hasResult ? nameof(ConvertFunction) : nameof(ConvertAction);
        var openConverter = converters.First(candidate => candidate.Name == name && candidate.GetGenericArguments().Length == types.Length);
        var converter = openConverter.MakeGenericMethod(types);  // ConvertFunction<World, string, object>

        var handlerType = converter.GetParameters()[0].ParameterType;  // Func<World, string, object>
        var typedHandler = method.CreateDelegate(handlerType, handler.Target);
        return (Func<object?[], object?>)converter.Invoke(null, [typedHandler])!;
    }

    // "a" is the array of arguments.
    static Func<object?[], object?> ConvertFunction<A, R>(Func<A, R> handler) => a => handler((A)a[0]!);
    static Func<object?[], object?> ConvertFunction<A, B, R>(Func<A, B, R> handler) => a => handler((A)a[0]!, (B)a[1]!);
    static Func<object?[], object?> ConvertFunction<A, B, C, R>(Func<A, B, C, R> handler) => a => handler((A)a[0]!, (B)a[1]!, (C)a[2]!);
    static Func<object?[], object?> ConvertFunction<A, B, C, D, R>(Func<A, B, C, D, R> handler) =>
        a => handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!);
    static Func<object?[], object?> ConvertFunction<A, B, C, D, E, R>(Func<A, B, C, D, E, R> handler) =>
        a => handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!);
    static Func<object?[], object?> ConvertFunction<A, B, C, D, E, F, R>(Func<A, B, C, D, E, F, R> handler) =>
        a => handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!, (F)a[5]!);
    static Func<object?[], object?> ConvertFunction<A, B, C, D, E, F, G, R>(Func<A, B, C, D, E, F, G, R> handler) =>
        a => handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!, (F)a[5]!, (G)a[6]!);

    static Func<object?[], object?> ConvertAction<A, B>(Action<A, B> handler) => a => { handler((A)a[0]!, (B)a[1]!); return null; };
    static Func<object?[], object?> ConvertAction<A, B, C>(Action<A, B, C> handler) =>
        a => { handler((A)a[0]!, (B)a[1]!, (C)a[2]!); return null; };
    static Func<object?[], object?> ConvertAction<A, B, C, D>(Action<A, B, C, D> handler) =>
        a => { handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!); return null; };
    static Func<object?[], object?> ConvertAction<A, B, C, D, E>(Action<A, B, C, D, E> handler) =>
        a => { handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!); return null; };
}
